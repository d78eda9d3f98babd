#pragma once
#include <string>

#include "engine/data/Texture.h"
#include "formats/kru/StoredValues.h"
#include "formats/kru/UVTransform.h"

namespace Tovani::Kru {

// What a texture is for.
enum class TextureSlot : std::uint8_t {
  Diffuse = 1, Specular = 2, Bump = 3, SelfIllumination = 5, Occlusion = 6, Shininess = 7, DiffuseOpacity = 100,
};

// How a texture of a material is laid on and sampled.
class TextureParameter {
 public:
  TextureSlot texSlot = TextureSlot(0);
  std::string texName;
  TextureWrap wrapMode = TextureWrap::Repeat;
  Vec2 uvOffset;  // as the material takes it: textures grow from their middle
  Vec2 uvScale{1, 1};
  TextureFilter filterMode = TextureFilter::Bilinear;
  bool uMirror = false, vMirror = false;

  void SetParameters(const Parameters& parameters);
  Parameters GetParameters() const;
  UVTransform ToUVTransform() const;

 private:
  Vec2 storedOffset_;
};

}  // namespace Tovani::Kru
