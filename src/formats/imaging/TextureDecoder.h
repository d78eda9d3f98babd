#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/io/Stream.h"

class Texture;
enum class TextureFormat;

namespace Tovani::Imaging {

// A texture file taken apart into surfaces and their levels, each half as large as the one before. When there are two
// surfaces, the first holds the colours and the second the alpha. Needs no engine until CreateTexture.
class TextureDecoder {
 public:
  virtual ~TextureDecoder() = default;

  // Chooses a decoder by the first bytes and leaves the stream where it was. Throws std::runtime_error when there are too few
  // of them or they are unknown, and NotImplemented for kinds that no decoder reads.
  static std::shared_ptr<TextureDecoder> Create(std::shared_ptr<Stream> stream);
  // In streaming mode the data stays in the file, and each request reads it anew.
  static std::shared_ptr<TextureDecoder> Create(const std::string& filename, bool streamMode);

  // Throws when the data is damaged; what was decoded until then is of no use.
  virtual void Decode(Stream& stream) = 0;
  void Decode();  // the stream that it was made with, which it then lets go

  virtual void CombineAlphaIfPossible() {}
  virtual void SplitAlphaIfPossible() {}

  // Throws std::out_of_range when there is no such surface or level.
  Bytes GetTextureData(int textureIndex, int MipLevel) const;
  virtual Bytes GetStreamingTextureData(int textureIndex, int MipLevel) const = 0;

  // One level of a surface: the one asked for or, with a minimum resolution, the first that is no wider than that.
  virtual std::shared_ptr<Texture> CreateTexture(int index, int miplevel = 0, int MinTextureRes = 0) const;

  int TextureCount() const { return int(RawDataList.size()); }
  ::TextureFormat TextureFormat() const { return format_; }
  int GetWidth(int MipLevel) const { return Width >> (MipLevel & 31); }
  int GetHeight(int MipLevel) const { return Height >> (MipLevel & 31); }
  int GetMipLevel(int targetWidth) const;  // how often to halve the width until it is no more than TargetWidth
  int TargetWidth() const { return targetWidth_.value_or(Width); }
  int TargetHeight() const { return targetHeight_.value_or(Height); }
  void SetTargetWidth(int width) { targetWidth_ = width; }
  void SetTargetHeight(int height) { targetHeight_ = height; }

  void FreeResources();     // also closes the stream
  void ClearTemporaries();

  static bool IsPowerOfTwo(int x);
  static int NextPowerOfTwo(int x);  // x itself when it is one

  int Width = 0, Height = 0;
  bool MipMap = false;
  unsigned MaxMipLevel = 0;
  std::vector<std::vector<Bytes>> RawDataList;  // of each surface, the levels
  std::vector<Bytes> CompressedRawDataList;     // of each surface, the first level packed with gzip, or nothing

 protected:
  void CompressRawData();

  std::shared_ptr<Stream> filestream_;
  std::string filename_;
  bool streamingMode_ = false;
  ::TextureFormat format_{};

 private:
  std::optional<int> targetWidth_, targetHeight_;
};

}  // namespace Tovani::Imaging
