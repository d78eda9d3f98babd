#include "core/preferences/PreferencesDef.h"

#include "base/Format.h"
#include "base/Parse.h"

namespace Tovani::IO {

void PreferencesDef::SetInt(std::string_view key, std::int32_t value) { SetString(key, ToText(value)); }
std::int32_t PreferencesDef::GetInt(std::string_view key, std::int32_t fallback) {
  const auto text = Find(key);
  return text ? ParseInt(*text).value_or(0) : fallback;
}

void PreferencesDef::SetFloat(std::string_view key, float value) { SetString(key, ToText(value)); }
float PreferencesDef::GetFloat(std::string_view key, float fallback) {
  const auto text = Find(key);
  return text ? ParseFloat(*text).value_or(0) : fallback;
}

void PreferencesDef::SetDateTime(std::string_view key, std::optional<DateTime> value) {
  if (value) SetString(key, value->ToString());
}
std::optional<DateTime> PreferencesDef::GetDateTime(std::string_view key, std::optional<DateTime> fallback) {
  const auto stored = DateTime::Parse(Find(key).value_or(""));
  return stored ? stored : fallback;
}

}  // namespace Tovani::IO
