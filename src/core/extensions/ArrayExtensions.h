/*
 * Takes arrays by value or const reference and returns the result, so a caller that moves its
 * array into a by-value form spares a copy. An end is the last index inside, not one past it.
 * ExpectInside guards ranges by throwing std::out_of_range, while Shift clamps its own. The short
 * forms hand over to general ones: Push to InsertAt, Pop to RemoveAt, Shr to Shift.
 */
#pragma once
#include <algorithm>
#include <numeric>
#include <random>
#include <stdexcept>
#include <type_traits>
#include <vector>

// Changed copies of arrays; the array that is given stays as it is. Push and Pop work at the front.
namespace ArrayExtensions {

// Keeps a parameter out of deduction, so T comes from the array alone: PushLast on a vector of
// double takes the int 1.
template <class T> using Same = std::type_identity_t<T>;

template <class T>
void ExpectInside(const std::vector<T>& array, int start, int count) {
  // Subtracting keeps start + count from overflowing. With 3 items, start 3 and count 0 pass,
  // which lets InsertAt append; start 3 and count 1 don't, as 3 > 2.
  if (start < 0 || count < 0 || start > int(array.size()) - count) throw std::out_of_range("outside the array");
}

template <class T>
std::vector<T> InsertAt(std::vector<T> array, const Same<std::vector<T>>& values, int index) {
  ExpectInside(array, index, 0);
  array.insert(array.begin() + index, values.begin(), values.end());
  return array;
}
template <class T>
std::vector<T> InsertAt(std::vector<T> array, const Same<T>& value, int index) {
  return InsertAt(std::move(array), std::vector<T>{value}, index);
}
template <class T>
std::vector<T> Push(std::vector<T> array, const Same<T>& value) { return InsertAt(std::move(array), value, 0); }
template <class T>
std::vector<T> PushLast(std::vector<T> array, const Same<T>& value) { return array.push_back(value), array; }

template <class T>
std::vector<T> RemoveAt(std::vector<T> array, int start, int count = 1) {
  ExpectInside(array, start, count);
  array.erase(array.begin() + start, array.begin() + start + count);
  return array;
}
template <class T>
std::vector<T> RemoveRange(std::vector<T> array, int start, int end) { return RemoveAt(std::move(array), start, end - start + 1); }
template <class T>
std::vector<T> Pop(std::vector<T> array, int count = 1) { return RemoveAt(std::move(array), 0, count); }
template <class T>
std::vector<T> PopLast(std::vector<T> array, int count = 1) {
  // Read before the array is moved away. A count above the size makes start negative, which
  // RemoveAt refuses.
  const int start = int(array.size()) - count;
  return RemoveAt(std::move(array), start, count);
}
template <class T>
std::vector<T> Remove(std::vector<T> array, const Same<T>& value) {
  if (const auto found = std::ranges::find(array, value); found != array.end()) array.erase(found);
  return array;
}
template <class T>
std::vector<T> RemoveAll(std::vector<T> array, const Same<T>& value) { return std::erase(array, value), array; }

// Moves a block of items by some places, as far as there is room. The last item is never part of a block.
template <class T>
std::vector<T> Shift(std::vector<T> array, int index, int count, int by) {
  const int size = int(array.size());
  // std::clamp needs a low bound no higher than the high one, and size - 1 would be -1 here.
  if (size == 0) throw std::out_of_range("outside the array");
  const int start = std::clamp(index, 0, size - 1);
  // The room for by depends on the clamped count, so count comes first. Of 5 items, index 1, count
  // 2 and by 9 give by 2, and 0 1 2 3 4 becomes 0 3 4 1 2.
  count = std::clamp(count, 0, size - start - 1);
  by = std::clamp(by, -start, size - start - count);
  const auto block = array.begin() + start;
  if (by > 0) std::rotate(block, block + count, block + count + by);
  else std::rotate(block + by, block, block + count);
  return array;
}
template <class T>
std::vector<T> Shr(std::vector<T> array, int index) { return Shift(std::move(array), index, 1, 1); }
template <class T>
std::vector<T> Shl(std::vector<T> array, int index) { return Shift(std::move(array), index, 1, -1); }

template <class T>
std::vector<T> Concat(const std::vector<std::vector<T>>& arrays) {
  std::vector<T> all;
  for (const auto& array : arrays) all.insert(all.end(), array.begin(), array.end());
  return all;
}
template <class T>
std::vector<T> SubArray(const std::vector<T>& source, int start, int end) {
  ExpectInside(source, start, end - start + 1);
  return {source.begin() + start, source.begin() + end + 1};
}

inline std::mt19937 NewGenerator() { return std::mt19937(std::random_device{}()); }

template <class T>
std::vector<T> Shuffle(std::vector<T> array, int start, int end) {
  ExpectInside(array, start, end - start + 1);
  std::shuffle(array.begin() + start, array.begin() + end + 1, NewGenerator());
  return array;
}
template <class T>
std::vector<T> Shuffle(std::vector<T> array) { return std::ranges::shuffle(array, NewGenerator()), array; }

// Puts copies of a value at random places between two items, or just outside them where the bounds are included.
template <class T>
std::vector<T> Sow(std::vector<T> array, const Same<T>& value, int count, int lowerBound, int upperBound, bool includeBounds) {
  auto generator = NewGenerator();
  // These are places to insert before. Bounds 2 and 4 give 3 to 4, or 2 to 5 when included; last
  // grows with each copy put in.
  const int first = lowerBound + !includeBounds;
  int last = upperBound + includeBounds;
  for (; count > 0; --count, ++last) {
    if (last < first) throw std::out_of_range("no room between the bounds");
    array = InsertAt(std::move(array), value, std::uniform_int_distribution(first, last)(generator));
  }
  return array;
}
template <class T>
std::vector<T> Sow(std::vector<T> array, const Same<T>& value, int count) {
  // An empty array gives -1, so first and last are both 0 and the first copy still finds a place.
  const int last = int(array.size()) - 1;
  return Sow(std::move(array), value, count, 0, last, true);
}

template <class Constructor>
auto Create(int count, Constructor constructor) {
  if (count < 0) throw std::out_of_range("count");
  // A constructor that takes an int gets the index; another is wrapped in one that ignores it, and
  // comes back through this branch.
  if constexpr (std::is_invocable_v<Constructor, int>) {
    std::vector<std::invoke_result_t<Constructor, int>> array;
    for (int i = 0; i < count; ++i) array.push_back(constructor(i));
    return array;
  } else {
    return Create(count, [&](int) { return constructor(); });
  }
}
template <class T>
std::vector<T> CreateRepeat(const T& value, int count) { return Create(count, [&] { return value; }); }
inline std::vector<int> CreateRandom(int count, int min, int max) {  // below max
  if (min > max) throw std::out_of_range("min");
  auto generator = NewGenerator();
  // With min equal to max the range is just min, instead of one that ends before it starts.
  std::uniform_int_distribution range(min, std::max(min, max - 1));
  return Create(count, [&] { return range(generator); });
}

template <class T, class Select>
std::vector<T> UpdateEach(std::vector<T> array, Select select, int start, int end) {
  ExpectInside(array, start, end - start + 1);
  for (int i = start; i <= end; ++i) {
    T& item = array[std::size_t(i)];
    // The index given to select counts from the front of the array, not from start.
    if constexpr (std::is_invocable_v<Select, T, int>) item = select(item, i);
    else item = select(item);
  }
  return array;
}
template <class T, class Select>
std::vector<T> UpdateEach(std::vector<T> array, Select select) {
  const int last = int(array.size()) - 1;
  return UpdateEach(std::move(array), select, 0, last);
}

}  // namespace ArrayExtensions
