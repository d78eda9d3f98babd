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
// "OwenedProducts/3". A list that became shorter takes its old end out of the cloud.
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
    else if constexpr (requires { value.begin()->second; })
      for (const auto& [key, entry] : value) Record(Below(path, key), entry);
    else if constexpr (requires { value.size(); }) RecordList(path, value);
    else if (value) Record(path, *value);
    else Remove(path);
  }
  void Remove(const std::string& path);  // with all that lies below
  void KnowLength(const std::string& list, std::size_t stored) { lengths_[list] = stored; }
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
    std::size_t i = 0;
    for (const auto& item : list) Record(Below(path, std::to_string(i++)), item);
    for (std::size_t& known = lengths_[path]; known > i; --known) Remove(Below(path, std::to_string(known - 1)));
    lengths_[path] = i;
  }

  std::map<std::string, Change, std::less<>> changes_;
  std::map<std::string, std::size_t> lengths_;  // of lists, in the cloud once all this has arrived
  std::int64_t number_ = 0;
  std::vector<std::string> refused_;
};
