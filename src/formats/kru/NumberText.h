#pragma once
#include <string>

namespace Tovani::Kru {

// A number as avatar data has it: with a point, at most seven decimals and no zeros at the end.
std::string FloatToString(float value);

}  // namespace Tovani::Kru
