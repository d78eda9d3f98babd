/*
 * Changes the caller's list in place for Pop, Shuffle, Apply and RemoveAllBut, and builds new ones
 * for samples, filters and rotations. Get and the index form of Pop go through WrappedIndex, so an
 * index below zero or past the end still finds an item. The random picks rely on Random::Range
 * staying below its upper bound. References from Get, GetRandom, MaxBy and MinBy point into the
 * list.
 */
#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "base/Format.h"
#include "core/extensions/Random.h"

// Lists in place: random picks, indices that wrap around, shuffling; and what is made from the items of one.
namespace CollectionExtensions {

// -1 is the last item, the list's size is the first one again.
template <class T>
std::size_t WrappedIndex(const std::vector<T>& list, int index) {
  if (list.empty()) throw std::out_of_range("an empty list has no items");
  const int size = int(list.size());
  // The remainder keeps the sign of index, so size is added and the remainder taken again. With 3
  // items, -4 gives -1, then 2, then 2; 3 gives 0, then 3, then 0.
  return std::size_t((index % size + size) % size);
}

template <class T>
T& Get(std::vector<T>& list, int index) { return list[WrappedIndex(list, index)]; }

// Takes the item out of the list.
template <class T>
T Pop(std::vector<T>& list, int index) {
  const auto at = list.begin() + std::ptrdiff_t(WrappedIndex(list, index));
  T item = std::move(*at);
  list.erase(at);
  return item;
}
template <class Map>
typename Map::mapped_type Pop(Map& map, const typename Map::key_type& key) {
  // extract gives an empty node for a missing key, and that has no mapped value to move out.
  if (!map.contains(key)) throw std::out_of_range("the map has no such key");
  return std::move(map.extract(key).mapped());
}

template <class T>
const T& GetRandom(const std::vector<T>& list) { return list.at(std::size_t(Random::Range(0, int(list.size())))); }
template <class T>
T PopRandom(std::vector<T>& list) { return Pop(list, Random::Range(0, int(list.size()))); }

template <class T>
void Shuffle(std::vector<T>& list) {
  // Place n - 1 gets one of the first n items, perhaps the one already there, and is then left
  // alone.
  for (int n = int(list.size()); n > 1; --n) std::swap(list[std::size_t(Random::Range(0, n))], list[std::size_t(n - 1)]);
}

// At most that many items, each with the same chance.
template <class T>
std::vector<T> SampleRandom(const std::vector<T>& source, int sampleCount) {
  if (sampleCount < 0) throw std::out_of_range("sampleCount");
  std::vector<T> sample;
  for (int seen = 0; const T& item : source) {
    // Once the sample is full, item number seen + 1 gets in with a chance of sampleCount in seen +
    // 1. For 2 samples the fifth item draws from 0 to 4 and replaces one on 0 or 1, so 2 in 5.
    const int place = seen < sampleCount ? seen : Random::Range(0, seen + 1);
    if (seen++ < sampleCount) sample.push_back(item);
    else if (place < sampleCount) sample[std::size_t(place)] = item;
  }
  return sample;
}
template <class T>
T RandomItem(const std::vector<T>& source) { return SampleRandom(source, 1).at(0); }

// The last one of those with the greatest or the least score.
template <class T, class Score>
const T& MaxBy(const std::vector<T>& source, Score score) {
  const T* best = &source.at(0);
  // Equal scores replace best, too: of 3, 5, 5 the second 5 wins. The score is worked out twice
  // for each item.
  for (const T& item : source)
    if (!(score(*best) > score(item))) best = &item;
  return *best;
}
template <class T, class Score>
const T& MinBy(const std::vector<T>& source, Score score) {
  const T* best = &source.at(0);
  for (const T& item : source)
    if (!(score(*best) < score(item))) best = &item;
  return *best;
}

template <class List, class Action>
void Map(const List& list, Action action) { std::ranges::for_each(list, action); }
template <class List, class Change>
void Apply(List& list, Change change) { std::ranges::transform(list, list.begin(), change); }
template <class T, class Match>
void RemoveAllBut(std::vector<T>& list, Match match) { std::erase_if(list, std::not_fn(match)); }
template <class Collection>
bool IsEmpty(const Collection& collection) { return collection.empty(); }
template <class T, class Other>
void AddRange(std::vector<T>& list, const Other& other) { list.insert(list.end(), other.begin(), other.end()); }

template <class Wanted, class T>
std::vector<std::shared_ptr<Wanted>> FilterByType(const std::vector<std::shared_ptr<T>>& source) {
  std::vector<std::shared_ptr<Wanted>> found;
  // A null item or one of another type casts to null and is left out; those found share ownership
  // with the source.
  for (const auto& item : source)
    if (auto wanted = std::dynamic_pointer_cast<Wanted>(item)) found.push_back(std::move(wanted));
  return found;
}

template <class T>
std::vector<T> ButFirst(std::vector<T> source) { return source.empty() ? source : (source.erase(source.begin()), source); }
template <class T>
std::vector<T> ButLast(std::vector<T> source) { return source.empty() ? source : (source.pop_back(), source); }
template <class T>
std::vector<T> RotateLeft(std::vector<T> source) {
  if (!source.empty()) std::ranges::rotate(source, source.begin() + 1);
  return source;
}
template <class T>
std::vector<T> RotateRight(std::vector<T> source) {
  if (source.empty()) throw std::out_of_range("an empty list has no last item");
  std::ranges::rotate(source, source.end() - 1);
  return source;
}

template <class T>
std::string ListToString(const std::vector<T>& source) {
  std::string text = "[";
  // The bracket alone has size 1, so no comma comes before the first item.
  for (const T& item : source) text += (text.size() > 1 ? ", " : "") + ToText(item);
  return text + "]";
}

}  // namespace CollectionExtensions
