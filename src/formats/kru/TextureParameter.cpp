#include "formats/kru/TextureParameter.h"

namespace Tovani::Kru {

namespace {

// What a texture shifts by when it grows around its middle. Without tiling there is nothing to grow.
float GrowthOffset(float tiling) { return tiling == 0 ? 0 : 0.5f - 1 / (2 * tiling); }

}  // namespace

void TextureParameter::SetParameters(const Parameters& parameters) {
  const auto flag = [&](const char* name) { return FindParameter<std::uint8_t>(parameters, name); };
  const auto take = [&](const char* name, float& value) {
    if (const float* given = FindParameter<float>(parameters, name)) value = *given;
  };
  if (const auto* type = flag("filterType")) filterMode = *type == 2 ? TextureFilter::Point : TextureFilter::Trilinear;
  if (const auto* tile = parameters.Contains("uTile") ? flag("uTile") : flag("vTile"))
    wrapMode = *tile == 0 ? TextureWrap::Clamp : TextureWrap::Repeat;
  if (const auto* mirror = flag("uMirror")) uMirror = *mirror != 0;
  if (const auto* mirror = flag("vMirror")) vMirror = *mirror != 0;
  take("uTiling", uvScale.x);
  take("vTiling", uvScale.y);
  take("uOffset", storedOffset_.x);
  take("vOffset", storedOffset_.y);
  uvOffset = storedOffset_ + Vec2{GrowthOffset(uvScale.x), GrowthOffset(uvScale.y)};
}

Parameters TextureParameter::GetParameters() const {
  Parameters parameters{{"uTile", wrapMode == TextureWrap::Repeat}, {"uMirror", uMirror}, {"vMirror", vMirror},
                        {"uTiling", uvScale.x}, {"vTiling", uvScale.y}, {"uOffset", storedOffset_.x}, {"vOffset", storedOffset_.y}};
  if (filterMode != TextureFilter::Bilinear) parameters.Add("filterType", std::uint8_t(filterMode == TextureFilter::Point ? 2 : 1));
  return parameters;
}

UVTransform TextureParameter::ToUVTransform() const {
  const bool tile = wrapMode == TextureWrap::Repeat;
  return {uvScale, uvOffset, tile, tile, uMirror, vMirror};
}

}  // namespace Tovani::Kru
