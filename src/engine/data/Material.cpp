/*
 * Reads and writes a material's values under the control of its shader's declarations. The public
 * getters go through Get, which falls back to the shader's initial value, and the setters end in
 * Set, which drops what the shader doesn't declare with that type. A texture shares one value with
 * its scale and offset, so changing one of them means reading, altering and storing all three.
 */
#include "engine/data/Material.h"

// The type of a value is that of the shader's own one: what doesn't agree with it counts as not set.
template <class T>
T Material::Get(std::string_view property) const {
  const ShaderProperty* declared = Shader ? Shader->Property(property) : nullptr;
  // Without a shader, or for an undeclared property or another type, the result is an empty value,
  // such as 0 for a float.
  if (!declared || !std::holds_alternative<T>(declared->initial)) return {};
  const ShaderValue* set = values_.Find(property);
  // A value kept from an earlier shader may have another type under the same name; then the
  // initial one is used.
  return std::get<T>(set && std::holds_alternative<T>(*set) ? *set : declared->initial);
}

float Material::GetFloat(std::string_view property) const { return Get<float>(property); }
Vec4 Material::GetVector(std::string_view property) const { return Get<Vec4>(property); }
PlacedTexture Material::GetPlacedTexture(std::string_view property) const { return Get<PlacedTexture>(property); }

void Material::Set(std::string_view property, ShaderValue value) {
  const ShaderProperty* declared = Shader ? Shader->Property(property) : nullptr;
  // The index of the variant stands for its type. A mismatch is ignored without a sign to the
  // caller.
  if (declared && declared->initial.index() == value.index()) values_.Set(property, std::move(value));
}

// Stored as a vector, so GetVector reads the same value.
void Material::SetColor(std::string_view property, const Color& color) { Set(property, Vec4{color.r, color.g, color.b, color.a}); }

Color Material::GetColor(std::string_view property) const {
  const Vec4 color = GetVector(property);
  return {color.x, color.y, color.z, color.w};
}

void Material::SetTexture(std::string_view property, std::shared_ptr<Texture> texture) {
  // When nothing was set yet, this brings the shader's initial scale and offset, which are then
  // stored along with the texture.
  PlacedTexture placed = GetPlacedTexture(property);
  placed.texture = std::move(texture);
  Set(property, std::move(placed));
}

void Material::SetTextureScale(std::string_view property, Vec2 scale) {
  PlacedTexture placed = GetPlacedTexture(property);
  placed.scale = scale;
  Set(property, std::move(placed));
}

void Material::SetTextureOffset(std::string_view property, Vec2 offset) {
  PlacedTexture placed = GetPlacedTexture(property);
  placed.offset = offset;
  Set(property, std::move(placed));
}

std::shared_ptr<Texture> Material::GetTexture(std::string_view property) const {
  auto texture = GetPlacedTexture(property).texture;
  // GetPlacedTexture makes no such check and can still hand out a destroyed texture.
  return ::IsLive(texture) ? texture : nullptr;
}
