#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Math.h"

// "#RGB", "#RRGGBB", "#RRGGBBAA" or one of the common names, whatever the case.
std::optional<Color> ParseColor(std::string_view text);
std::string ToText(const Color& color);  // "#RRGGBBAA"
