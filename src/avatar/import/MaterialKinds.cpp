#include "avatar/import/MaterialKinds.h"

#include <algorithm>

#include "base/Format.h"

namespace Tovani::Ozu {

namespace {

bool IsOneOf(std::string_view material, std::initializer_list<std::string_view> names) {
  return std::ranges::any_of(names, [&](auto name) { return names::EqualIgnoringCase(name, material); });
}

}  // namespace

bool IsHairShader(std::string_view material) {
  constexpr std::string_view hair = "hair";
  const auto found = std::ranges::search(material, hair, {}, names::ToLower).begin();
  return found != material.end() && (found == material.begin() || names::ToLower(found[-1]) != 'c');
}

bool IsEyeShader(std::string_view material) { return IsOneOf(material, {"eye_color_L", "eye_color_R"}); }
bool IsSkinShader(std::string_view material) { return IsOneOf(material, {"body"}); }
bool IsUpperLimbsShader(std::string_view material) {
  return IsOneOf(material, {"UpperLimbs", "arm_L", "arm_R", "hand_L", "hand_R"});
}
bool IsLowerLimbsShader(std::string_view material) {
  return IsOneOf(material, {"LowerLimbs", "leg_L", "leg_R", "foot_L", "foot_R"});
}
bool IsFaceShader(std::string_view material) { return IsOneOf(material, {"head_Material"}); }
bool IsEyeLashShader(std::string_view material) { return IsOneOf(material, {"eye_lash"}); }
bool IsToothShader(std::string_view material) { return IsOneOf(material, {"tooth"}); }

OZUMaterialType GetMaterialType(std::string_view material) {
  if (IsHairShader(material)) return OZUMaterialType::OZU_HairMaterial;
  if (IsFaceShader(material)) return OZUMaterialType::OZU_FaceMaterial;
  if (IsSkinShader(material) || IsUpperLimbsShader(material) || IsLowerLimbsShader(material)) return OZUMaterialType::OZU_SkinMaterial;
  if (IsEyeShader(material)) return OZUMaterialType::OZU_EyeMaterial;
  if (IsEyeLashShader(material)) return OZUMaterialType::OZU_EyeLashMaterial;
  return OZUMaterialType::OZU_DefaultMaterial;
}

std::string GetMaskedPropertyName(std::string_view property) {
  return property == "_MainTex" ? "_Alpha" : ReplaceAll(std::string(property), "Tex", "Alpha");
}

}  // namespace Tovani::Ozu
