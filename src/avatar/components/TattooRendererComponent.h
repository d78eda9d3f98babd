#pragma once
#include <optional>

#include "avatar/components/ShaderBinaryBlend.h"
#include "engine/data/LayeredPicture.h"
#include "engine/data/Texture.h"
#include "engine/scene/Component.h"

// A picture on its way into a material's texture: a tattoo, a lipstick, or the skin itself.
struct LayerProperties {
  std::shared_ptr<::Texture> Texture;
  std::shared_ptr<::Texture> TextureAlpha;  // none when the texture has its own
  ::Color Color;                            // may exceed 1
  Vec2 Tiling{1, 1}, Offset;
  float RotDegrees = 0;
};

// Puts layers together into one texture. One serves all avatars: it stands on an active object with the tag "TattooRenderer". Each
// time: SetRTQuality, PreRenderSetup, RenderLayer for every layer from the bottom up, GetClonedTexture, PostRenderTeardown.
class TattooRendererComponent : public Component {
 public:
  static constexpr std::string_view Tag = "TattooRenderer";
  static constexpr std::string_view Mark = "TattooRendered";  // in the names of all its textures

  bool UsePingPong = false;  // starts from nothing rather than from white, so the result can have holes

  void SetRTQuality(ShaderBinaryBlend::Quality Quality, ShaderBinaryBlend::Colorbits Colortype, bool square);
  int RTTargetWidth() const { return isSquare_ ? RTTargetHeight() : RTTargetHeight() * 2; }
  int RTTargetHeight() const { return 64 << int(quality_); }

  void PreRenderSetup(std::string_view owner, bool debug = false);
  void RenderLayer(const LayerProperties& layerProps, bool BaseRender = false);
  void RenderLayer(const PictureLayer& layer);  // one whose pixels are at hand
  std::shared_ptr<Texture> GetClonedTexture(bool compressed, std::string_view owner, bool alpha);  // the caller's; once
  void PostRenderTeardown() { picture_.reset(); }

 private:
  ShaderBinaryBlend::Quality quality_ = ShaderBinaryBlend::Quality::R1024;
  bool isSquare_ = true;
  std::optional<LayeredPicture> picture_;
};
