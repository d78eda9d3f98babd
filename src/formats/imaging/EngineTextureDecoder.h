#pragma once
#include "formats/imaging/TextureDecoder.h"

// PNG and JPEG pictures. They stay as they are until the engine makes a texture of them, so their size isn't known before.
class EngineTextureDecoder final : public Tovani::Imaging::TextureDecoder {
 public:
  using TextureDecoder::Decode;
  void Decode(Stream& stream) override;
  Bytes GetStreamingTextureData(int, int) const override { return encoded_; }
  std::shared_ptr<Texture> CreateTexture(int index, int miplevel, int MinTextureRes) const override;
  void SetTextureFormat(::TextureFormat format) { format_ = format; }

 private:
  Bytes encoded_;
};
