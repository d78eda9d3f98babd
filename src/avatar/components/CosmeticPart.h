#pragma once

namespace Tovani::Ozu {

// Parts of the avatar's skin. Values combine.
enum class CosmeticPart { None = 0, body = 1, LowerLimbs = 2, UpperLimbs = 4, FullBody = 7, Head = 8, All = 15 };

constexpr CosmeticPart operator|(CosmeticPart a, CosmeticPart b) { return CosmeticPart(int(a) | int(b)); }
constexpr bool Has(CosmeticPart parts, CosmeticPart part) { return (int(parts) & int(part)) != 0; }

}  // namespace Tovani::Ozu
