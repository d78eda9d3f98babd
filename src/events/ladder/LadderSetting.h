#pragma once
#include <algorithm>
#include <optional>
#include <string_view>

#include "base/Parse.h"

// A number among an event's settings, which have a Key and a Value; none when it is missing or no number.
template <class Settings>
std::optional<int> LadderSetting(const Settings& settings, std::string_view key) {
  for (const auto& setting : settings)
    if (setting.Key == key) return ParseInt(setting.Value);
  return std::nullopt;
}
