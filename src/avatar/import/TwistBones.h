#pragma once
#include <algorithm>
#include <array>
#include <string_view>
#include <utility>

namespace Tovani::Ozu {

// Bones that take part of a limb's turn, and the limbs that they belong to.
inline constexpr std::array<std::pair<std::string_view, std::string_view>, 6> twistBones{{
    {"Bip01 RCalfTwist", "Bip01 R Calf"},
    {"Bip01 LCalfTwist", "Bip01 L Calf"},
    {"Bip01 RUpArmTwist", "Bip01 R UpperArm"},
    {"Bip01 LUpArmTwist", "Bip01 L UpperArm"},
    {"Bip01 R ForeTwist", "Bip01 R Forearm"},
    {"Bip01 L ForeTwist", "Bip01 L Forearm"},
}};

constexpr bool IsTwistBone(std::string_view name) {
  return std::ranges::any_of(twistBones, [&](const auto& bone) { return bone.first == name; });
}

}  // namespace Tovani::Ozu
