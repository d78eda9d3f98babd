#pragma once
#include "formats/imaging/TextureDecoder.h"

namespace Tovani::Imaging {

// PVR files of version 3: textures as graphics chips read them, each level with all its surfaces.
class PvrDecoder final : public TextureDecoder {
 public:
  using TextureDecoder::Decode;
  void Decode(Stream& stream) override;
  void CombineAlphaIfPossible() override;  // two ETC1 surfaces become one of ETC2
  void SplitAlphaIfPossible() override;    // and back
  Bytes GetStreamingTextureData(int textureIndex, int MipLevel) const override;

  // One level of one surface in the file.
  struct MipData {
    std::int64_t Offset = 0, dataSize = 0;
    int MipWidth = 0, MipHeight = 0;
  };

 private:
  Bytes ReadLevel(Stream& stream, const MipData& level) const;

  std::vector<std::vector<MipData>> surfaceOffsetData_;
};

}  // namespace Tovani::Imaging
