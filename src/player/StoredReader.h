#pragma once
#include <type_traits>

#include "base/Json.h"
#include "base/Parse.h"
#include "player/ChangedPaths.h"

// Reads what the cloud holds of a player, where a number may have become its text, and remembers the lists as they are
// there. What doesn't fit leaves the value alone; an item of a list that doesn't fit is left out.
class StoredReader {
 public:
  explicit StoredReader(ChangedPaths& changes) : changes_(changes) {}

  template <class T>
  bool Read(const std::string& path, JsonView json, T& value) {
    if constexpr (std::is_same_v<T, bool>) return Take(json, value, ParseBool);
    else if constexpr (std::is_same_v<T, int>) return Take(json, value, ParseInt);
    else if constexpr (std::is_same_v<T, float>) return Take(json, value, ParseFloat);
    else if constexpr (std::is_same_v<T, std::string>) return ReadText(json, value);
    else if constexpr (std::is_enum_v<T> || std::is_same_v<T, DateTime>) return json.Read(value);
    else if constexpr (requires { typename T::Fields; }) return ReadRecord(path, json, value);
    else if constexpr (requires { value.begin()->second; }) return ReadMap(path, json, value);
    else if constexpr (requires { value.size(); }) return ReadList(path, json, value);
    else {
      auto inner = std::make_shared<typename T::element_type>();
      if (!Read(path, json, *inner)) return false;
      value = std::move(inner);
      return true;
    }
  }

 private:
  template <class T, class Parser>
  static bool Take(JsonView json, T& value, Parser parse) {
    std::string text;
    if (json.Read(value)) return true;
    const auto parsed = json.Read(text) ? parse(text) : std::nullopt;
    if (parsed) value = *parsed;
    return parsed.has_value();
  }
  static bool ReadText(JsonView json, std::string& value) {
    if (json.Read(value)) return true;
    const JsonKind kind = json.Kind();
    if (kind != JsonKind::Whole && kind != JsonKind::Real && kind != JsonKind::Bool) return false;
    value = json.ToText();
    return true;
  }
  template <class Record>
  bool ReadRecord(const std::string& path, JsonView json, Record& record) {
    if (json.Kind() != JsonKind::Object) return false;
    Record::Fields::ForEach(record, [&](auto field, auto& member) { Read(ChangedPaths::Below(path, field.Name), json[field.Name], member); });
    return true;
  }
  // Keys that are numbers have come back as a list with gaps.
  template <class Map>
  bool ReadMap(const std::string& path, JsonView json, Map& map) {
    if (json.Kind() != JsonKind::Object && json.Kind() != JsonKind::List) return false;
    map = Map();
    const auto take = [&](const std::string& key, JsonView stored) {
      std::remove_reference_t<decltype(map[key])> value{};
      if (Read(ChangedPaths::Below(path, key), stored, value)) map[key] = std::move(value);
    };
    for (const auto& [key, value] : json.Members()) take(std::string(key), value);
    for (std::size_t i = 0; i < json.Size(); ++i) take(std::to_string(i), json.At(i));
    return true;
  }
  template <class List>
  bool ReadList(const std::string& path, JsonView json, List& list) {
    if (json.Kind() != JsonKind::List) return false;
    list.clear();
    ChangedPaths::Digests stored(json.Size());
    for (std::size_t i = 0; i < json.Size(); ++i) {
      typename List::value_type item{};
      if (!Read(ChangedPaths::Below(path, std::to_string(i)), json.At(i), item)) continue;
      stored[i] = ChangedPaths::Digest(item);
      list.push_back(std::move(item));
    }
    changes_.Know(path, std::move(stored));
    return true;
  }

  ChangedPaths& changes_;
};
