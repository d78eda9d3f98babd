#pragma once
#include <map>
#include <mutex>
#include <shared_mutex>
#include <stdexcept>
#include <string_view>

#include "base/DateTime.h"
#include "base/NameOf.h"
#include "base/Parse.h"

// Small words for small steps.

namespace DateTimeExtensions {
inline DateTime AddADay(DateTime time) { return time.AddDays(1); }
}

namespace BoolExtensions {
inline bool Toggle(bool value) { return !value; }
}

namespace ComparableExtensions {
template <class T>
bool IsBetweenInclusive(const T& value, const T& lower, const T& upper) { return !(value < lower) && !(upper < value); }
template <class T>
bool IsBetweenExclusive(const T& value, const T& lower, const T& upper) { return !(value < lower) && value < upper; }
}

namespace EnumExtensions {
// By name or by number; what is neither gives the value 0.
template <class E>
E ToEnum(std::string_view text, bool ignoreCase = false) {
  const auto named = Parse<E>(text);
  if (named && (ignoreCase || NameOf(*named) == text)) return *named;
  return E(ParseInt(text).value_or(0));
}
}

namespace DictionaryExtensions {
template <class Map>
bool AddIfNotExists(Map& map, const typename Map::key_type& key, typename Map::mapped_type value) {
  return map.try_emplace(key, std::move(value)).second;
}
template <class Map>
void AddOrReplace(Map& map, const typename Map::key_type& key, typename Map::mapped_type value) {
  map.insert_or_assign(key, std::move(value));
}
template <class Map, class Pairs>
void AddRange(Map& map, const Pairs& pairs) {
  for (const auto& [key, value] : pairs)
    if (!AddIfNotExists(map, key, value)) throw std::invalid_argument("the key is there already");
}
}

namespace ReadWriteLockSlimExtensions {
template <class Action>
auto PerformUsingReadLock(std::shared_mutex& mutex, Action action) {
  std::shared_lock lock(mutex);
  return action();
}
template <class Action>
auto PerformUsingWriteLock(std::shared_mutex& mutex, Action action) {
  std::unique_lock lock(mutex);
  return action();
}
}
