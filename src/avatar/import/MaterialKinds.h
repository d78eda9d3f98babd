#pragma once
#include <string>
#include <string_view>

// What a material of the avatar is, told by its name. The case of letters doesn't matter.
namespace Tovani::Ozu {

enum class OZUMaterialType {
  None, OZU_HairMaterial, OZU_FaceMaterial, OZU_SkinMaterial, OZU_EyeMaterial, OZU_EyeLashMaterial, OZU_DefaultMaterial,
};

enum class BlendMode { Opaque, Cutout, Fade, Transparent };

bool IsHairShader(std::string_view material);  // "Hair_Long", but no chair
bool IsEyeShader(std::string_view material);
bool IsSkinShader(std::string_view material);  // of the trunk
bool IsUpperLimbsShader(std::string_view material);
bool IsLowerLimbsShader(std::string_view material);
bool IsFaceShader(std::string_view material);
bool IsEyeLashShader(std::string_view material);
bool IsToothShader(std::string_view material);
OZUMaterialType GetMaterialType(std::string_view material);

// The property that holds the alpha for a texture property: "_Alpha" for "_MainTex", "_PupilAlpha" for "_PupilTex".
std::string GetMaskedPropertyName(std::string_view property);

}  // namespace Tovani::Ozu
