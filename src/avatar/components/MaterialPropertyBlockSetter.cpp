#include "avatar/components/MaterialPropertyBlockSetter.h"

#include <algorithm>

#include "engine/scene/Object.h"

namespace Tovani::Ozu {

namespace {

constexpr std::string_view MainTexture = "_MainTex", MainTexturePlace = "_MainTex_ST", MainColor = "_Color";
constexpr Vec4 WholeTexture{1, 1, 0, 0};

template <class Properties>
auto Find(Properties& properties, std::string_view name) {
  return std::ranges::find(properties, name, [](const auto& one) -> std::string_view { return one.Name; });
}

template <class Property, class Value>
void Set(std::vector<Property>& properties, std::string_view name, const Value& value) {
  const auto known = Find(properties, name);
  if (known != properties.end()) known->Value = value;
  else properties.push_back({std::string(name), value});
}

}  // namespace

void MaterialPropertyBlockSetter::UpdateMaterialPropertyBlock() {
  block_.Clear();
  for (const auto& [name, value] : ColorOverrides) block_.SetColor(name, value);
  for (const auto& [name, value] : VectorOverrides) block_.SetVector(name, value);
  for (const auto& [name, value] : FloatOverrides) block_.SetFloat(name, value);
  for (const auto& [name, value] : TextureOverrides)
    if (IsLive(value)) block_.SetTexture(name, value);
}

void MaterialPropertyBlockSetter::Apply() {
  for (const auto& renderer : Renderers)
    if (renderer) renderer->Overrides = block_;
}

void MaterialPropertyBlockSetter::Reset() {
  for (const auto& renderer : Renderers)
    if (renderer) renderer->Overrides.Clear();
}

void MaterialPropertyBlockSetter::UpdateRendererList() {
  Renderers = Owner().GetAllInChildren<SurfaceRenderer>(false);
  if (MaterialName.empty()) return;
  const auto shows = [&](const auto& renderer) {
    return std::ranges::any_of(renderer->SharedMaterials, [&](const auto& one) { return IsLive(one) && one->Name == MaterialName; });
  };
  std::erase_if(Renderers, [&](const auto& renderer) { return !shows(renderer); });
}

void MaterialPropertyBlockSetter::UseTexture() {
  Set(TextureOverrides, MainTexture, TextureToUse);
  UpdateMaterialPropertyBlock();
  Apply();
}

Vec4 MaterialPropertyBlockSetter::GetTextureTilingAndOffset() const {
  const auto known = Find(VectorOverrides, MainTexturePlace);
  return known == VectorOverrides.end() ? WholeTexture : known->Value;
}

void MaterialPropertyBlockSetter::SetTextureTilingAndOffset(Vec4 value) {
  Set(VectorOverrides, MainTexturePlace, value);
  UpdateMaterialPropertyBlock();
  Apply();
}

Color MaterialPropertyBlockSetter::GetColor() const {
  const auto known = Find(ColorOverrides, MainColor);
  return known == ColorOverrides.end() ? Color{0, 0, 0, 0} : known->Value;
}

void MaterialPropertyBlockSetter::SetColor(const Color& color) {
  Set(ColorOverrides, MainColor, color);
  for (const auto& [name, value] : ColorOverrides) block_.SetColor(name, value);
  Apply();
}

}  // namespace Tovani::Ozu
