#include "base/io/MemoryStream.h"
#include "engine/data/Texture.h"
#include "formats/imaging/TextureDecoder.h"
#include "fuzz/Fuzz.h"

void Fuzz(std::span<const std::uint8_t> data) {
  const auto decoder = Tovani::Imaging::TextureDecoder::Create(std::make_shared<MemoryStream>(Bytes(data.begin(), data.end())));
  decoder->Decode();
  decoder->CombineAlphaIfPossible();
  decoder->CreateTexture(0, 1, 64)->ToPicture();
}
