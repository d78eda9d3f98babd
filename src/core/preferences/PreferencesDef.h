#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"

namespace Tovani::IO {

// Settings under keys. Every value is stored as text, and this class says which text; a store only keeps texts.
class PreferencesDef {
 public:
  virtual ~PreferencesDef() = default;
  virtual void SetString(std::string_view key, std::string_view value) = 0;
  virtual bool HasKey(std::string_view key) = 0;
  void Save() {}  // every write is stored at once

  std::string GetString(std::string_view key, std::string_view fallback) { return Find(key).value_or(std::string(fallback)); }

  // A text that is no number reads as 0, not as the fallback.
  void SetInt(std::string_view key, std::int32_t value);
  std::int32_t GetInt(std::string_view key, std::int32_t fallback);
  void SetFloat(std::string_view key, float value);
  float GetFloat(std::string_view key, float fallback);
  void SetBool(std::string_view key, bool value) { SetInt(key, value); }
  bool GetBool(std::string_view key) { return GetInt(key, 0) == 1; }

  // Storing no value leaves the stored one as it is.
  void SetDateTime(std::string_view key, std::optional<DateTime> value);
  std::optional<DateTime> GetDateTime(std::string_view key, std::optional<DateTime> fallback);

  // As JSON: a map from texts, a list. A stored text of another kind reads as none, not as the fallback.
  template <class Table> void SetHashtable(std::string_view key, const std::optional<Table>& table) { SetJson(key, table); }
  template <class Table> std::optional<Table> GetHashtable(std::string_view key, std::optional<Table> fallback) {
    return GetJson(key, std::move(fallback));
  }
  template <class T> void SetArrayList(std::string_view key, const std::optional<std::vector<T>>& list) { SetJson(key, list); }
  template <class T> std::optional<std::vector<T>> GetArrayList(std::string_view key, std::optional<std::vector<T>> fallback) {
    return GetJson(key, std::move(fallback));
  }

 protected:
  virtual std::optional<std::string> Find(std::string_view key) = 0;

 private:
  template <class T>
  void SetJson(std::string_view key, const std::optional<T>& value) {
    if (value) SetString(key, ToJson(*value));
  }
  template <class T>
  std::optional<T> GetJson(std::string_view key, std::optional<T> fallback) {
    const auto text = Find(key);
    if (!text) return fallback;
    std::optional<T> value;
    JsonText(*text).Root().Read(value);
    return value;
  }
};

}  // namespace Tovani::IO
