#pragma once
#include <string>

namespace Tovani::Kru {

// As avatar data has its numbers: with a point, at most seven decimals and no zeros at the end.
std::string FloatToString(float value);

}  // namespace Tovani::Kru
