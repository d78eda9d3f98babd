#pragma once
#include <algorithm>
#include <deque>
#include <set>
#include <type_traits>
#include <vector>

namespace ListExtensions {

template <class Data> requires(!std::is_pointer_v<Data>)
bool IsNullOrEmpty(const Data& data) { return data.empty(); }
template <class Data>
bool IsNullOrEmpty(const Data* data) { return !data || data->empty(); }

// The first item of each key, in order.
template <class T, class KeyOf>
std::vector<T> RemoveDuplicates(const std::vector<T>& list, KeyOf keyOf) {
  std::set<int> seen;
  std::vector<T> unique;
  std::ranges::copy_if(list, std::back_inserter(unique), [&](const T& item) { return seen.insert(keyOf(item)).second; });
  return unique;
}

template <class T>
T DequeueOrNull(std::deque<T>& queue) {
  if (queue.empty()) return T{};
  T item = std::move(queue.front());
  queue.pop_front();
  return item;
}

}  // namespace ListExtensions

namespace GenericExtensions {

template <class T, class List>
bool IsIn(const T& source, const List& list) { return std::ranges::find(list, source) != std::ranges::end(list); }
template <class T, class List>
bool IsNotIn(const T& source, const List& list) { return !IsIn(source, list); }
template <class T>
std::vector<T> AsList(T object) { return {std::move(object)}; }
template <class T>
bool IsTNull(const T& object) { return object == T{}; }

}  // namespace GenericExtensions
