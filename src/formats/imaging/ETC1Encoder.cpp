#include "formats/imaging/ETC1Encoder.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Texture.h"
#include "formats/imaging/ETC1EncoderWrapper.h"
#include "formats/imaging/EtcEncoder.h"

Bytes ETC1Encoder::EncodeETC1(std::span<const std::uint8_t> pixels, int width, int height) {
  ETC1EncoderWrapper::InitLibrary();
  return EtcEncoder::EncodeEtc1(pixels, width, height);
}

Bytes ETC1Encoder::EncodeETC1Alpha(std::span<const std::uint8_t> pixels, int width, int height) {
  Bytes grey(pixels.begin(), pixels.end());
  for (std::size_t i = 0; i + 3 < grey.size(); i += 4) std::fill_n(&grey[i], 3, grey[i + 3]);
  return EncodeETC1(grey, width, height);
}

void ETC1Encoder::EncodeETC1_Inline(std::span<const std::uint8_t> pixels, int width, int height, Bytes& dest,
                                    std::size_t destOffset) {
  const Bytes blocks = EncodeETC1(pixels, width, height);
  if (destOffset > dest.size() || blocks.size() > dest.size() - destOffset)
    throw std::out_of_range("there is no room for the blocks");
  std::ranges::copy(blocks, dest.begin() + std::ptrdiff_t(destOffset));
}

Bytes ETC1Encoder::EncodeBytes(const Texture& src) { return EncodeETC1(src.ToPicture().pixels, src.Width(), src.Height()); }

std::shared_ptr<Texture> ETC1Encoder::Encode(const Texture& src) {
  const Bytes blocks = EncodeBytes(src);
  auto texture = Texture::Create(src.Width(), src.Height(), TextureFormat::ETC1_RGB);
  texture->LoadRaw(blocks);
  texture->Name = "ETC1Encoder Default";
  return texture;
}

Bytes ETC1Encoder::HalfScaleETC1(std::span<const std::uint8_t> etc1blocks, int width, int height) {
  const std::size_t columns = std::size_t(width / 4), rows = std::size_t(height / 4);
  if (etc1blocks.size() / 8 < columns * rows) throw std::out_of_range("there are fewer blocks than the picture's sides say");
  Bytes half;
  for (std::size_t y = 0; y < rows; y += 2) {
    for (std::size_t x = 0; x < columns; x += 2) {
      const auto block = etc1blocks.subspan((y * columns + x) * 8, 8);
      half.insert(half.end(), block.begin(), block.end());
    }
  }
  return half;
}
