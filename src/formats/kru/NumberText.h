#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tovani::Kru {

// Numbers as avatar data has them: with a point, at most seven decimals and no zeros at the end.
std::string FloatToString(float value);
std::optional<float> ParseFloatWithCommas(std::string_view text);  // "1,250.5"; the commas are passed over

}  // namespace Tovani::Kru
