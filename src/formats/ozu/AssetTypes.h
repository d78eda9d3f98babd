#pragma once
#include <array>
#include <string_view>

namespace Tovani::Ozu {

// What an item of the catalogue is made of: a package of its own, or a few values that colour or shape the avatar.
struct AssetType {
  static constexpr std::string_view Ozu = "ozu", Json = "json";
  static constexpr std::array AllTypes{Ozu, Json};
};

// What the values of an item change.
struct JsonType {
  static constexpr std::string_view None = "none", FaceShape = "face_shape", SkinColor = "skin_color", EyeColor = "eye_color",
                                    LipColor = "lip_color", EyebrowColor = "eyebrow_color", EyelashColor = "eyelash_color";
  static constexpr std::array AllTypes{None, FaceShape, SkinColor, EyeColor, LipColor, EyebrowColor, EyelashColor};
};

}  // namespace Tovani::Ozu
