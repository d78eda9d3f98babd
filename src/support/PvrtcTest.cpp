#include "support/PvrtcTest.h"

#include <cmath>

#include "engine/data/Texture.h"
#include "engine/ui/LayoutType.h"
#include "formats/imaging/PvrtcCompress.h"
#include "formats/imaging/PvrtcDecompress.h"
#include "ui/Sample.h"

namespace {

// A striped ball in the light, on a coloured ground or on none.
std::shared_ptr<Texture> Ball(int size, bool isClearAround) {
  Picture picture(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const Vec2 at = Vec2{float(x), float(y)} * (2.2f / float(size)) - Vec2{1.1f, 1.1f};
      const float edge = std::clamp((1 - at.Length()) * float(size) / 8, 0.f, 1.f);  // soft, so that every alpha occurs
      const float depth = std::sqrt(std::max(0.f, 1 - at.x * at.x - at.y * at.y));
      const float light = std::clamp(0.25f + 0.5f * depth + 0.35f * (at.y - at.x), 0.f, 1.f);
      const bool isStripe = int(std::floor(std::atan2(at.x, depth) * 4 + 40)) % 2 == 0;
      const Color ball = isStripe ? Color{light, light * 0.45f, light * 0.5f} : Color{light, light * 0.92f, light * 0.8f};
      const Color shown = isClearAround ? ball.WithAlpha(edge) : Lerp(Color{0.35f, 0.5f, 0.7f}, ball, edge);
      std::uint8_t* pixel = picture.At(x, y);
      for (const float part : {shown.r, shown.g, shown.b, shown.a}) *pixel++ = std::uint8_t(part * 255);
    }
  return Texture::Of(std::move(picture));
}

std::shared_ptr<Texture> Packed(const Bytes& data, int size, TextureFormat format) {
  const auto texture = Texture::Create(size, size, format);
  texture->LoadRaw(data);
  return texture;
}

}  // namespace

static const Registered<PvrtcTest> registered;
static const Sample<PvrtcTest> sample([](auto& test) { test.Show(Ball(256, false), Ball(256, true)); });

void PvrtcTest::Show(const std::shared_ptr<Texture>& globe, const std::shared_ptr<Texture>& alpha) {
  const Bytes plain = PvrtcCompress::EncodeRgb4Bpp(*globe), clear = PvrtcCompress::EncodeRgba4Bpp(*alpha);
  globeTexture->SetTexture(globe);
  alphaTexture->SetTexture(alpha);
  pvrtcGlobeTexture->SetTexture(Packed(plain, globe->Width(), TextureFormat::PVRTC_RGB4));
  pvrtcAlphaTexture->SetTexture(Packed(clear, alpha->Width(), TextureFormat::PVRTC_RGBA4));
  decompressedGlobeTexture->SetTexture(PvrtcDecompress::DecodeRgb4Bpp(plain, globe->Width()));
  decompressedAlphaTexture->SetTexture(PvrtcDecompress::DecodeRgba4Bpp(clear, alpha->Width()));
}
