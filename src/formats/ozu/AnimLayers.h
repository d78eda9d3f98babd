#pragma once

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

}  // namespace Tovani::Ozu
