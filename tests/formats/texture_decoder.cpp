#include <gmock/gmock.h>

#include <functional>

#include "base/Log.h"
#include "base/io/BinaryWriter.h"
#include "base/io/MemoryStream.h"
#include "base/io/WholeFile.h"
#include "engine/data/Texture.h"
#include "formats/imaging/EngineTextureDecoder.h"
#include "formats/imaging/EtcEncoder.h"
#include "formats/imaging/PvrWriter.h"
#include "formats/imaging/Texture2DExtensionMethods.h"
#include "formats/imaging/TextureDecoder.h"
#include "tests/TemporaryFolder.h"

using testing::Each;
using testing::SizeIs;

namespace Tovani::Imaging {
namespace {

constexpr int Etc1 = 6, Pvrtc2Bpp = 0, Etc2Rgba = 23;

// A file with the header as given and so many bytes of data after it, each telling its place.
struct Pvr {
  int format = Etc1, height = 4, width = 4, depth = 1, surfaces = 1, faces = 1, levels = 1;
  unsigned metadata = 0;
  int data = 8;

  Bytes File() const {
    MemoryStream file;
    BinaryWriter writer(file);
    writer.WriteBytes(Bytes{'P', 'V', 'R', 3}).Write<std::int32_t>(0).Write<std::int64_t>(format).Write<std::int64_t>(0);
    for (const int value : {height, width, depth, surfaces, faces, levels}) writer.Write<std::int32_t>(value);
    writer.Write<std::uint32_t>(metadata);
    for (int i = 0; i < data; ++i) writer.Write<std::uint8_t>(std::uint8_t(i / 8));
    return file.Take();
  }
};

std::shared_ptr<TextureDecoder> Decoded(const Bytes& file) {
  auto decoder = TextureDecoder::Create(std::make_shared<MemoryStream>(file));
  decoder->Decode();
  return decoder;
}

std::string FailureOf(const std::function<void()>& action) {
  try {
    action();
  } catch (const std::exception& error) {
    return error.what();
  }
  return "none";
}

std::shared_ptr<TextureDecoder> Of(int width, int height, unsigned levels) {
  const int enough = 2 * width * height + 400;
  return Decoded(Pvr{.format = Etc2Rgba, .height = height, .width = width, .levels = int(levels), .data = enough}.File());
}

TEST(TextureDecoder, TellsFilesApartByTheirFirstBytes) {
  const auto failure = [](const Bytes& file) { return FailureOf([&] { Decoded(file); }); };
  EXPECT_EQ(failure(Bytes(7)), "Not enough data to determine image format, length < 8");
  EXPECT_EQ(failure(Bytes(8)), "Not supported format");
  EXPECT_EQ(failure({0x13, 0xAB, 0xA1, 0x5C, 0, 0, 0, 0}), "astc format");

  const auto stream = std::make_shared<MemoryStream>(Bytes{9, 9, 9, 0xFF, 0xD8, 0, 0, 0, 0, 0, 0});
  stream->Seek(3);
  EXPECT_TRUE(std::dynamic_pointer_cast<EngineTextureDecoder>(TextureDecoder::Create(stream)));
  EXPECT_EQ(stream->Position(), 3);
}

TEST(PvrDecoder, RefusesWhatItCantRead) {
  const std::pair<Pvr, std::string> cases[] = {
      {{.format = 4}, "pixelFormat=4"},
      {{.depth = 2}, "depth=2"},
      {{.faces = 6}, "numFace=6"},
      {{.width = -4}, "width=-4"},
      {{.height = 0}, "height=0"},
      {{.surfaces = 2, .data = 7}, "dataSize=7 numSurface=2"},
      {{.surfaces = 0}, "dataSize=8 numSurface=0"},
      {{.surfaces = -1}, "dataSize=8 numSurface=4294967295"},
      {{.metadata = 4294967295}, "dataSize=-4294967287 numSurface=1"},
      {{.levels = 0}, "mipMapCount=0"},
      {{.levels = -1}, "mipMapCount=4294967295"},
      {{.height = 0x7FFFFFFF, .width = 0x7FFFFFFF}, "the data ends too early"},
      {{.height = 8}, "the data ends too early"},
  };
  for (const auto& [pvr, failure] : cases) EXPECT_EQ(FailureOf([&] { Decoded(pvr.File()); }), failure);
}

TEST(PvrDecoder, ReadsLevelsWithTheirSurfaces) {
  const auto decoder = Decoded(Pvr{.surfaces = 2, .levels = 3, .metadata = 8, .data = 56}.File());
  ASSERT_EQ(decoder->TextureCount(), 2);
  for (int level = 0; level < 3; ++level)
    for (int surface = 0; surface < 2; ++surface)
      EXPECT_EQ(decoder->GetTextureData(surface, level), Bytes(8, std::uint8_t(1 + level * 2 + surface)));
  EXPECT_THROW(decoder->GetTextureData(0, 3), std::out_of_range);
  EXPECT_THROW(decoder->GetTextureData(2, 0), std::out_of_range);
  EXPECT_THAT(Decoded(Pvr{.format = Pvrtc2Bpp, .height = 8, .width = 8, .data = 32}.File())->GetTextureData(0, 0), SizeIs(32));
}

// 6 x 6 pixels are 2 x 2 blocks, but 18 bytes by a count of pixels.
TEST(PvrDecoder, ReadsBothWaysOfCountingOddSides) {
  const auto whole = Decoded(Pvr{.height = 6, .width = 6, .levels = 2, .data = 40}.File());
  EXPECT_EQ(whole->GetTextureData(0, 1), Bytes(8, 4));
  const auto byPixels = Decoded(Pvr{.height = 6, .width = 6, .levels = 2, .data = 26}.File());
  EXPECT_THAT(byPixels->GetTextureData(0, 0), SizeIs(32));
  EXPECT_EQ(byPixels->GetTextureData(0, 1), (Bytes{2, 2, 2, 2, 2, 2, 3, 3}));
}

TEST(PvrDecoder, LeavesDataInTheFileWhenStreaming) {
  const TemporaryFolder folder;
  const Bytes file = Pvr{.surfaces = 2, .levels = 2, .data = 32}.File();
  WriteWholeFile(folder / "lace.pvr", {reinterpret_cast<const char*>(file.data()), file.size()});
  const auto decoder = TextureDecoder::Create(folder / "lace.pvr", true);
  decoder->Decode();
  EXPECT_EQ(decoder->TextureCount(), 2);
  EXPECT_EQ(decoder->GetTextureData(1, 1), Bytes(8, 3));
}

TEST(PvrDecoder, MergesColoursWithTheirAlpha) {
  const auto pair = Decoded(Pvr{.height = 256, .width = 256, .surfaces = 2, .levels = 9, .data = 87400 + 24}.File());
  pair->CombineAlphaIfPossible();
  EXPECT_EQ(pair->TextureCount(), 1);
  EXPECT_EQ(pair->TextureFormat(), ::TextureFormat::ETC2_RGBA8);
  EXPECT_THAT(pair->GetTextureData(0, 0), SizeIs(65536));
  const auto single = Decoded(Pvr().File());
  single->CombineAlphaIfPossible();
  EXPECT_EQ(single->TextureFormat(), ::TextureFormat::ETC1_RGB);
}

TEST(TextureDecoder, MakesTexturesOfTheLevelAskedFor) {
  const struct {
    int width, height;
    unsigned levels;
    int level, leastWidth, resultWidth, resultHeight;
  } cases[] = {{64, 64, 3, 5, 0, 16, 16},      {64, 64, 3, -1, 0, 16, 16},    {1024, 512, 10, 3, 256, 256, 128},
               {1024, 512, 10, 3, 0, 128, 64}, {512, 128, 10, 8, 0, 2, 1}};
  for (const auto& expected : cases) {
    const auto decoder = Of(expected.width, expected.height, expected.levels);
    const auto texture = decoder->CreateTexture(0, expected.level, expected.leastWidth);
    EXPECT_EQ(std::pair(texture->Width(), texture->Height()), std::pair(expected.resultWidth, expected.resultHeight));
    EXPECT_EQ(texture->Name, "NewlyCreated");
  }
  const auto decoder = Of(1024, 512, 1);
  EXPECT_EQ(decoder->GetMipLevel(300), 0) << "nobody has asked for another size yet";
  decoder->SetTargetWidth(300);
  EXPECT_EQ(decoder->GetMipLevel(300), 2);
}

Picture RedBelowBlue(int width, int height) {
  Picture picture(width, height);
  const Bytes red{255, 0, 0, 255}, blue{0, 0, 255, 255};
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) std::ranges::copy(y < height / 2 ? red : blue, picture.At(x, y));
  return picture;
}

TEST(TextureDecoder, KeepsEveryKindOfPictureUpright) {
  const Picture picture = RedBelowBlue(32, 24);
  for (const Bytes& file : {WritePvr(picture), EncodePng(picture), EncodeJpeg(picture, 95)}) {
    const Picture decoded = Decoded(file)->CreateTexture(0)->ToPicture();
    ASSERT_EQ(decoded.height, 24);
    EXPECT_GT(decoded.At(16, 2)[0], 240);
    EXPECT_GT(decoded.At(16, 21)[2], 240);
  }
}

TEST(TextureDecoder, WritesItsOwnSmallerLevels) {
  const auto decoder = Decoded(WritePvr(RedBelowBlue(32, 24), true));
  EXPECT_EQ(decoder->MaxMipLevel, 6u);
  const Picture small = decoder->CreateTexture(0, 2)->ToPicture();
  EXPECT_EQ(std::pair(small.width, small.height), std::pair(8, 6));
  EXPECT_GT(small.At(0, 0)[0], 240);
}

TEST(TextureDecoder, GivesClearPixelsTheColoursAroundThem) {
  Picture dot(16, 16);
  std::ranges::copy(Bytes{250, 200, 100, 255}, dot.At(9, 6));
  const Picture decoded = Decoded(WritePvr(dot))->CreateTexture(0)->ToPicture();
  EXPECT_EQ(decoded.At(0, 15)[3], 0);
  EXPECT_NEAR(decoded.At(0, 15)[0], 250, 4);
  EXPECT_NEAR(decoded.At(8, 6)[2], 100, 4);
}

TEST(TextureDecoder, EmptiesTexturesThatItCantFill) {
  std::vector<std::string> log;
  const LogHook hook([&](LogType, std::string_view text) { log.emplace_back(text); });
  const auto texture = Texture::Create(4, 4, ::TextureFormat::ETC1_RGB);
  const auto png = Decoded(EncodePng(Picture(4, 4)));
  EXPECT_EQ(png->TextureCount(), 1);
  EXPECT_FALSE(Texture2DExtensionMethods::LoadImageRaw(*texture, *png, 0, 0));
  EXPECT_FALSE(Texture2DExtensionMethods::LoadImageRaw(*texture, *Decoded(Pvr().File()), 5, 0));
  EXPECT_THAT(texture->ToPicture().pixels, Each(0));
  EXPECT_THAT(log, SizeIs(2));
  EXPECT_THAT(Decoded({0xFF, 0xD8, 0, 0, 0, 0, 0, 0})->CreateTexture(0)->ToPicture().pixels, Each(0));
  EXPECT_THAT(log, SizeIs(3)) << "a JPEG that can't be read";
  EXPECT_EQ(texture->Name, "LoadImageRaw");
}

// Holds eight bytes and remembers how much room somebody made for them.
struct SmallStream : Stream {
  std::size_t room = 0;
  std::int64_t Length() const override { return 8; }
  std::int64_t Position() const override { return 0; }
  std::size_t Read(std::span<std::uint8_t> into) override {
    room = into.size();
    return std::min<std::size_t>(room, 8);
  }
};

TEST(TextureDecoder, TakesNoMoreRoomThanAPictureNeeds) {
  SmallStream stream;
  EngineTextureDecoder().Decode(stream);
  EXPECT_EQ(stream.room, 8u) << "packages, and so their pictures, stay in memory";
}

struct PackingDecoder : TextureDecoder {
  using TextureDecoder::CompressRawData;
  void Decode(Stream&) override {}
  Bytes GetStreamingTextureData(int, int) const override { return {}; }
};

TEST(TextureDecoder, PacksLargeSurfacesInMemory) {
  PackingDecoder decoder;
  decoder.Width = 512;
  decoder.RawDataList = {{Bytes(1000, 7)}};
  decoder.CompressRawData();
  decoder.RawDataList.clear();
  EXPECT_LT(decoder.CompressedRawDataList.at(0).size(), 100u);
  EXPECT_EQ(decoder.GetTextureData(0, 3), Bytes(1000, 7)) << "whatever the level";
}

TEST(TextureDecoder, KnowsPowersOfTwo) {
  EXPECT_FALSE(TextureDecoder::IsPowerOfTwo(0));
  EXPECT_TRUE(TextureDecoder::IsPowerOfTwo(1));
  EXPECT_EQ(TextureDecoder::NextPowerOfTwo(250), 256);
  EXPECT_EQ(TextureDecoder::NextPowerOfTwo(256), 256);
}

}  // namespace
}  // namespace Tovani::Imaging
