#include <gmock/gmock.h>

#include "engine/data/PixelDecoder.h"
#include "engine/data/Texture.h"
#include "formats/imaging/ETC1EncoderWrapper.h"
#include "formats/imaging/ETCTranscoder.h"
#include "formats/imaging/EtcEncoder.h"

using testing::Each;
using testing::ElementsAre;

namespace {

using Alpha = std::array<std::uint8_t, 16>;

Alpha Rows(std::uint8_t low, std::uint8_t high, int lowCount = 8) {
  Alpha alpha;
  std::fill_n(alpha.begin(), 16, high);
  std::fill_n(alpha.begin(), lowCount, low);
  return alpha;
}

Bytes Encoded(const Alpha& alpha) {
  Bytes block(8);
  ETCTranscoder::EncodeA8_R11_Inline(alpha, block, 0);
  return block;
}

Bytes Transcoded(Bytes block) {
  ETCTranscoder::ETCTranscodeBlockETC1_R11EAC_Inline(block, 0);
  return block;
}

const Bytes Clear(8), Opaque{255, 0, 0, 0, 0, 0, 0, 0};

TEST(ETCTranscoder, EncodesKnownAlphaBlocks) {
  EXPECT_THAT(Encoded(Rows(128, 128)), ElementsAre(0x80, 0x1D, 0x92, 0x49, 0x24, 0x92, 0x49, 0x24));
  EXPECT_THAT(Encoded(Rows(0, 255)), ElementsAre(0x7F, 0x90, 0x6F, 0xF6, 0xFF, 0x6F, 0xF6, 0xFF));
  EXPECT_EQ(Encoded(Rows(0, 144, 15)), Clear) << "the average hides a single pixel";
  EXPECT_EQ(Encoded(Rows(251, 251)), Opaque);
}

TEST(ETCTranscoder, ConvertsUniformBlocksAtOnceWhenBothHalvesAgree) {
  EXPECT_EQ(Transcoded({0xF8, 0xF8, 0xF8, 0x02, 0xFF, 0xFF, 0xFF, 0xFF}), Opaque);
  EXPECT_EQ(Transcoded({0, 0, 0, 0, 0, 0, 0, 0}), Clear);
  EXPECT_NE(Transcoded({0xF8, 0xF8, 0xF8, 0xFE, 0xFF, 0xFF, 0, 0}), Opaque);

  const Bytes edge = Transcoded({0x0F, 0x0F, 0x0F, 0, 0, 0, 0, 0});  // clear on the left, opaque on the right
  Bytes whole = edge;
  whole.insert(whole.end(), 8, 0);
  const Picture picture = DecodePixels(TextureFormat::ETC2_RGBA8, 4, 4, whole);
  EXPECT_LT(picture.At(0, 0)[3], 10);
  EXPECT_GT(picture.At(3, 0)[3], 245);
}

TEST(ETCTranscoder, PutsAlphaBeforeColours) {
  Bytes colors(32), alpha(32, 0xFF);
  for (std::size_t i = 0; i < 32; ++i) colors[i] = std::uint8_t(i);
  const Bytes combined = ETCTranscoder::TranscodeCombine(colors, alpha);
  ASSERT_EQ(combined.size(), 64u);
  EXPECT_EQ(Bytes(&combined[24], &combined[32]), Bytes(&colors[8], &colors[16]));
  EXPECT_EQ(ETCTranscoder::TranscodeCombine(Bytes(5, 1), Bytes(5, 1)), Bytes(10));
  EXPECT_THROW(ETCTranscoder::TranscodeCombine(colors, Bytes(31)), std::out_of_range);
}

TEST(ETCTranscoder, SplitsWhereEtc1IsSupported) {
  Bytes picture;
  for (const Alpha& alpha : {Rows(60, 200), Rows(0, 0), Rows(255, 255)}) {
    const auto block = EtcEncoder::EncodeAlpha(alpha);
    picture.insert(picture.end(), block.begin(), block.end());
    picture.insert(picture.end(), 8, 7);
  }
  EXPECT_THROW(ETCTranscoder::TranscodeSplit(picture), std::runtime_error);
  ETC1EncoderWrapper::IsSupported = true;
  const auto [colors, alpha] = ETCTranscoder::TranscodeSplit(picture);
  ETC1EncoderWrapper::IsSupported = false;
  EXPECT_THAT(colors, Each(7));
  const Picture grey = DecodePixels(TextureFormat::ETC1_RGB, 12, 4, alpha);
  EXPECT_NEAR(grey.At(0, 0)[1], 60, 4);
  EXPECT_NEAR(grey.At(0, 3)[1], 200, 4);
  EXPECT_NEAR(grey.At(4, 0)[1], 0, 4);
  EXPECT_NEAR(grey.At(8, 0)[1], 255, 4);
}

}  // namespace
