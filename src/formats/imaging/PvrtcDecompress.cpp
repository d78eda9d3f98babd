#include "formats/imaging/PvrtcDecompress.h"

#include "engine/data/PvrtcDecoder.h"
#include "engine/data/Texture.h"

std::shared_ptr<Texture> PvrtcDecompress::DecodeRgba4Bpp(std::span<const std::uint8_t> data, int width) {
  return Texture::Of(PvrtcGrid::Of(data, width / 4, width / 4).Decode(width, width));
}

std::shared_ptr<Texture> PvrtcDecompress::DecodeRgb4Bpp(std::span<const std::uint8_t> data, int width) {
  const Picture picture = PvrtcGrid::Of(data, width / 4, width / 4).Decode(width, width);
  Bytes rgb;
  rgb.reserve(picture.pixels.size() / 4 * 3);
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4) rgb.insert(rgb.end(), {picture.pixels[i], picture.pixels[i + 1], picture.pixels[i + 2]});
  const auto texture = Texture::Create(width, width, TextureFormat::RGB24);
  texture->LoadRaw(rgb);
  return texture;
}
