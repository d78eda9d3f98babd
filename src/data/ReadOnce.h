#pragma once
#include <functional>
#include <mutex>
#include <optional>
#include <string_view>
#include <type_traits>
#include <unordered_map>

// Something read at the first question, by whichever thread asks, and kept for good. Nobody waits for a reading: two threads
// that ask at once both read, and the first answer stays.
template <class T>
class ReadOnce {
 public:
  template <class Read>
  const T& Get(Read&& read) {
    if (const T* known = Known()) return *known;
    T value = read();
    std::lock_guard lock(mutex_);
    if (!value_) value_ = std::move(value);
    return *value_;
  }

 private:
  const T* Known() {
    std::lock_guard lock(mutex_);
    return value_ ? &*value_ : nullptr;
  }

  std::mutex mutex_;
  std::optional<T> value_;
};

// The same for each key.
template <class Key, class T>
class ReadOnceMap {
 public:
  template <class Name, class Read>
  const T& Get(const Name& key, Read&& read) {
    if (const T* known = Known(key)) return *known;
    T value = read();
    std::lock_guard lock(mutex_);
    return values_.emplace(key, std::move(value)).first->second;
  }

 private:
  struct Hash {
    using is_transparent = void;
    using Plain = std::conditional_t<std::is_convertible_v<Key, std::string_view>, std::string_view, Key>;
    std::size_t operator()(const Plain& key) const { return std::hash<Plain>()(key); }
  };

  template <class Name>
  const T* Known(const Name& key) {
    std::lock_guard lock(mutex_);
    const auto found = values_.find(key);
    return found == values_.end() ? nullptr : &found->second;
  }

  std::mutex mutex_;
  std::unordered_map<Key, T, Hash, std::equal_to<>> values_;  // its values never move
};
