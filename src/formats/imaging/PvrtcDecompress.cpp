#include "formats/imaging/PvrtcDecompress.h"

#include "engine/data/PvrtcGrid.h"
#include "engine/data/Texture.h"

std::shared_ptr<Texture> PvrtcDecompress::DecodeRgba4Bpp(std::span<const std::uint8_t> data, int width) {
  return Texture::Of(PvrtcGrid::Of(data, width / 4, width / 4).Decode(width, width));
}

std::shared_ptr<Texture> PvrtcDecompress::DecodeRgb4Bpp(std::span<const std::uint8_t> data, int width) {
  auto texture = Texture::Create(width, width, TextureFormat::RGB24);
  texture->SetPicture(PvrtcGrid::Of(data, width / 4, width / 4).Decode(width, width));
  return texture;
}
