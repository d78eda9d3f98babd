#pragma once
#include "base/NameOf.h"

namespace Tovani::Ozu {

// Parts of the avatar that can move on their own. Values combine.
enum class AnimLayers {
  Unknown = 0,
  Head = 1,
  UpperBody = 2,
  LeftArm = 4,
  RightArm = 8,
  LowerBody = 16,
  Arms = LeftArm | RightArm,
  UpperBodyFemale = 15,
  ExceptHead = ~Head,
  Other8 = 0x100,
  Other7 = 0x200,
  Other6 = 0x400,
  Other5 = 0x800,
  Other4 = 0x1000,
  Other3 = 0x2000,
  Other2 = 0x4000,
  Other1 = 0x8000,
  All = 0xFFFF,
};

using NamedAnimLayers =
    EnumList<AnimLayers::Unknown, AnimLayers::Head, AnimLayers::UpperBody, AnimLayers::LeftArm, AnimLayers::RightArm,
             AnimLayers::LowerBody, AnimLayers::Arms, AnimLayers::UpperBodyFemale, AnimLayers::ExceptHead, AnimLayers::Other8,
             AnimLayers::Other7, AnimLayers::Other6, AnimLayers::Other5, AnimLayers::Other4, AnimLayers::Other3, AnimLayers::Other2,
             AnimLayers::Other1, AnimLayers::All>;

}  // namespace Tovani::Ozu

template <>
struct EnumValues<Tovani::Ozu::AnimLayers> : Tovani::Ozu::NamedAnimLayers {};
