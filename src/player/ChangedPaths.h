#pragma once
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Format.h"

// What has changed in a player's record since it was last sent, as the cloud stores it: a text for each path, such as
// "OwenedProducts/3". Of a list only those items travel that have changed; one that became shorter takes its old end out of the cloud.
class ChangedPaths {
 public:
  static constexpr std::size_t MostInOneUpdate = 3000;
  using Update = std::vector<std::pair<std::string, std::optional<std::string>>>;  // without a text: removed

  template <class T>
  void Record(const std::string& path, const T& value) {
    if constexpr (std::is_same_v<T, DateTime>) Put(path, value.ToIso());
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>) Put(path, ToText(value));
    else if constexpr (requires { typename T::Fields; })
      T::Fields::ForEach(value, [&](auto field, const auto& member) { Record(Below(path, field.Name), member); });
    else if constexpr (requires { value.begin()->second; }) {
      Remove(path);  // and with it the keys that have gone
      for (const auto& [key, entry] : value) Record(Below(path, key), entry);
    } else if constexpr (requires { value.size(); }) RecordList(path, value);
    else if (value) Record(path, *value);
    else Remove(path);
  }
  void Remove(const std::string& path);  // with all that lies below

  // What a list's items are like in the cloud; none for one that has to be written whatever it is.
  using Digests = std::vector<std::optional<std::size_t>>;
  void Know(const std::string& list, Digests stored) { lists_[list] = std::move(stored); }
  template <class T>
  static std::size_t Digest(const T& value) {
    if constexpr (std::is_same_v<T, DateTime>) return Digest(value.ticks);
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>) return std::hash<T>()(value);
    else {
      std::size_t digest = 1;
      const auto add = [&](const auto& part) { digest = (digest + Digest(part)) * 0x9E3779B97F4A7C15; };
      if constexpr (requires { typename T::Fields; }) T::Fields::ForEach(value, [&](auto, const auto& member) { add(member); });
      else if constexpr (requires { value.begin()->second; }) for (const auto& [key, entry] : value) add(key), add(entry);
      else if constexpr (requires { value.size(); }) for (const auto& item : value) add(item);
      else if (value) add(*value);
      return digest;
    }
  }
  void Forget() { changes_.clear(); }

  // In the order in which they must arrive. What lies below a removed path comes in a later update than the removal.
  std::vector<Update> Take();
  const std::vector<std::string>& Refused() const { return refused_; }  // by the last Take: what no cloud can store

  static std::string Below(const std::string& path, std::string_view key) { return path + "/" + std::string(key); }

 private:
  struct Change {
    std::int64_t number;
    std::optional<std::string> text;
  };

  void Put(const std::string& path, std::optional<std::string> text) { changes_[path] = {++number_, std::move(text)}; }
  template <class List>
  void RecordList(const std::string& path, const List& list) {
    Digests& known = lists_[path];
    std::size_t i = 0;
    for (const auto& item : list) {
      const std::size_t digest = Digest(item);
      if (i == known.size()) known.emplace_back();
      if (std::exchange(known[i], digest) != digest) Record(Below(path, std::to_string(i)), item);
      ++i;
    }
    for (; known.size() > i; known.pop_back()) Remove(Below(path, std::to_string(known.size() - 1)));
  }

  std::map<std::string, Change, std::less<>> changes_;
  std::map<std::string, Digests> lists_;  // as they are in the cloud once all this has arrived
  std::int64_t number_ = 0;
  std::vector<std::string> refused_;
};
