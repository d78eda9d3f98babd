/*
 * Keeps the rest of the stream as it came and leaves the unpacking to LoadEncoded; when that
 * fails, the error is logged and the texture still returned.
 */
#include "formats/imaging/EngineTextureDecoder.h"

#include "base/Log.h"
#include "engine/data/Texture.h"

void EngineTextureDecoder::Decode(Stream& stream) {
  format_ = ::TextureFormat::RGBA32;
  RawDataList.assign(1, std::vector<Bytes>(1));
  encoded_ = ReadUpTo(stream, stream.Length() - stream.Position());
}

std::shared_ptr<Texture> EngineTextureDecoder::CreateTexture(int, int, int) const {
  auto texture = Texture::Create(2, 2, format_);
  if (!texture->LoadEncoded(encoded_)) LogError("a PNG or JPEG picture is damaged");
  return texture;
}
