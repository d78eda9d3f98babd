#include "avatar/components/TattooRendererComponent.h"

#include "base/Require.h"
#include "formats/imaging/ETC1Encoder.h"

void TattooRendererComponent::SetRTQuality(ShaderBinaryBlend::Quality Quality, ShaderBinaryBlend::Colorbits /*Colortype*/, bool square) {
  quality_ = Quality;
  isSquare_ = square;
}

void TattooRendererComponent::PreRenderSetup(std::string_view /*owner*/, bool /*debug*/) {
  picture_.emplace(RTTargetWidth(), RTTargetHeight(), UsePingPong ? Color{0, 0, 0, 0} : Color());
}

namespace {

// The alpha of one picture becomes that of another, which may have another size.
void TakeAlpha(Picture& picture, const Picture& alpha) {
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      picture.At(x, y)[3] = alpha.At(x * alpha.width / picture.width, y * alpha.height / picture.height)[1];
}

}  // namespace

void TattooRendererComponent::RenderLayer(const LayerProperties& layerProps, bool /*BaseRender*/) {
  if (!IsLive(layerProps.Texture)) return;
  Picture picture = layerProps.Texture->ToPicture();
  if (IsLive(layerProps.TextureAlpha)) TakeAlpha(picture, layerProps.TextureAlpha->ToPicture());
  RenderLayer(PictureLayer{picture, layerProps.Color, layerProps.Tiling, layerProps.Offset, layerProps.RotDegrees});
}

void TattooRendererComponent::RenderLayer(const PictureLayer& layer) {
  Require(picture_.has_value(), "PreRenderSetup comes before the layers");
  picture_->Add(layer);
}

std::shared_ptr<Texture> TattooRendererComponent::GetClonedTexture(bool compressed, std::string_view /*owner*/, bool alpha) {
  Require(picture_.has_value(), "PreRenderSetup comes before the result");
  const bool dropsAlpha = UsePingPong && !alpha;  // without that mode there is none
  auto texture = Texture::Create(1, 1, dropsAlpha ? TextureFormat::RGB24 : TextureFormat::RGBA32);
  texture->SetPicture(picture_->Take());  // and its size
  texture->Wrap = TextureWrap::Clamp;
  texture->Name = "TattooRenderedTemp";
  if (!compressed) return texture;
  auto small = ETC1Encoder::Encode(*texture);
  small->Name = "TattooRenderedTemp_Compressed";
  return small;
}
