#include <gmock/gmock.h>

#include <random>

#include "base/Log.h"
#include "engine/data/PixelDecoder.h"
#include "engine/data/PvrtcPacket.h"
#include "engine/data/Texture.h"
#include "formats/imaging/ETC1Encoder.h"
#include "formats/imaging/ETC1EncoderWrapper.h"
#include "formats/imaging/EtcEncoder.h"
#include "formats/imaging/PVRTCEncoder.h"
#include "formats/imaging/PvrtcDecompress.h"
#include "formats/imaging/TextureEncoder.h"

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::SizeIs;

namespace {

Bytes Filled(int width, int height, std::array<std::uint8_t, 4> pixel) {
  Bytes pixels;
  for (int i = 0; i < width * height; ++i) pixels.insert(pixels.end(), pixel.begin(), pixel.end());
  return pixels;
}

// Soft colours with a hole in the middle.
Picture Blossom(int width, int height) {
  Picture picture(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const int fromMiddle = std::abs(2 * x - width) * 255 / width;
      const int pixel[] = {255 - y * 100 / height, x * 200 / width, 120, fromMiddle};
      std::ranges::copy(pixel, picture.At(x, y));
    }
  }
  return picture;
}

// In every block two unlike colours mingle, each time other ones.
Picture Confetti(int size) {
  std::mt19937 random;
  std::vector<Bytes> colors(std::size_t(size * size / 8), Bytes(4, 255));
  for (Bytes& color : colors) std::generate_n(color.begin(), 3, [&] { return std::uint8_t(random()); });
  Picture picture(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x)
      std::ranges::copy(colors[std::size_t((y / 4 * size / 4 + x / 4) * 2) + (random() >> 9 & 1)], picture.At(x, y));
  return picture;
}

double MeanDifference(const Picture& a, const Picture& b) {
  double sum = 0;
  for (std::size_t i = 0; i < a.pixels.size(); ++i) sum += std::abs(a.pixels[i] - b.pixels[i]);
  return sum / double(a.pixels.size());
}

TEST(PvrtcCompress, WritesKnownPackets) {
  const Bytes white = PVRTCEncoder::EncodeToPVRTC(Filled(4, 4, {255, 255, 255, 255}), 4, 4);
  EXPECT_THAT(white, ElementsAre(0, 0, 0, 0, 0xFE, 0xFF, 0xFF, 0xFF));
  EXPECT_THAT(PvrtcDecompress::DecodeRgba4Bpp(white, 4)->Data(), Each(255));
  EXPECT_THAT(PvrtcDecompress::DecodeRgb4Bpp(white, 4)->Data(), AllOf(SizeIs(48), Each(255)));

  const Bytes grey = PVRTCEncoder::EncodeToPVRTC(Filled(4, 4, {100, 100, 100, 255}), 4, 4);
  const auto packet = PvrtcPacket::InitFromBytes(std::span(grey).first<8>());
  EXPECT_EQ(packet.GetColorRgbaA(), (Vector4Int{98, 98, 85, 255}));
  EXPECT_EQ(packet.GetColorRgbaB(), (Vector4Int{106, 106, 106, 255}));
  EXPECT_EQ(packet.ModulationData, 0xAAAAAAAA);

  const PvrtcPacket clearB{0xFFFFFFFF, true, true, false, 0x3FFF, 0};
  EXPECT_THAT(clearB.GetAsByteArray(), ElementsAre(0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0, 0));
}

TEST(PvrtcPacket, LiesNearItsNeighbours) {
  EXPECT_EQ(PvrtcPacket::GetMortonNumber(1, 0, 2, 2), 2u);
  EXPECT_EQ(PvrtcPacket::GetMortonNumber(0, 1, 2, 2), 1u);
  EXPECT_EQ(PvrtcPacket::GetMortonNumber(2, 0, 4, 2), 4u);
  EXPECT_EQ(PvrtcPacket::GetMortonNumber(0, 1, 4, 2), 1u);
}

// Half of the pixels of a packet with the flag lie between their neighbours, as two of its bits say.
TEST(PvrtcPacket, OfEightPixelsInARowHasAWayToFillGaps) {
  const struct { std::uint32_t data; bool hasGaps; std::vector<int> corner; } cases[] = {
      {0x55555555, false, {255, 0, 255, 0}}, {0xFF00FF00, true, {0, 127, 127, 255}},
      {0xFF00FF01, true, {0, 0, 255, 255}}, {0xFF10FF01, true, {0, 255, 0, 255}}};
  for (const auto& [data, hasGaps, corner] : cases) {
    Bytes packets;
    for (int i = 0; i < 4; ++i)
      for (const std::uint8_t byte : PvrtcPacket{data, hasGaps, true, true, 0, 0x7FFF}.GetAsByteArray()) packets.push_back(byte);
    const Picture picture = DecodePixels(TextureFormat::PVRTC_RGB2, 16, 8, packets);
    EXPECT_EQ((std::vector<int>{*picture.At(0, 0), *picture.At(1, 0), *picture.At(0, 1), *picture.At(1, 1)}), corner) << data;
  }
}

TEST(PvrtcCompress, KeepsPicturesRecognisable) {
  for (const auto& [width, height] : {std::pair(64, 64), std::pair(64, 32), std::pair(32, 64)}) {
    const Picture picture = Blossom(width, height);
    const Bytes data = PVRTCEncoder::EncodeToPVRTC(picture.pixels, width, height);
    const Picture decoded = DecodePixels(TextureFormat::PVRTC_RGBA4, width, height, data);
    EXPECT_LT(MeanDifference(picture, decoded), 7) << width << " x " << height;
  }
  const Bytes data = PVRTCEncoder::EncodeToPVRTC(Blossom(64, 64).pixels, 64, 64);
  const Picture decoded = DecodePixels(TextureFormat::PVRTC_RGBA4, 64, 64, data);
  EXPECT_EQ(PvrtcDecompress::DecodeRgba4Bpp(data, 64)->ToPicture().pixels, decoded.pixels);
}

TEST(PvrtcCompress, RefusesSidesThatLeaveGaps) {
  std::vector<std::string> log;
  const LogHook hook([&](LogType, std::string_view text) { log.emplace_back(text); });
  EXPECT_THROW(PVRTCEncoder::EncodeToPVRTC(Filled(20, 12, {}), 20, 12), std::out_of_range);
  EXPECT_THAT(log, ElementsAre("Texture resolution must be 2^N!", "Texture resolution must be 2^N!", "Index out!!!"));
  EXPECT_THROW(PVRTCEncoder::EncodeToPVRTC(Bytes(63), 4, 4), std::out_of_range);
  EXPECT_THAT(PVRTCEncoder::EncodeToPVRTC(Filled(2, 8, {9, 9, 9, 9}), 2, 8), AllOf(SizeIs(8), Each(0)));
}

TEST(EtcEncoder, KeepsPicturesAsTheyLook) {
  for (const auto& [width, height] : {std::pair(64, 64), std::pair(62, 33), std::pair(1, 1)}) {
    const Picture picture = Blossom(width, height);
    const Bytes data = EtcEncoder::EncodeEtc2WithAlpha(picture.pixels, width, height);
    EXPECT_LT(MeanDifference(picture, DecodePixels(TextureFormat::ETC2_RGBA8, width, height, data)), 2.5) << width;
  }
}

TEST(EtcEncoder, KeepsUnlikeColoursApart) {
  const Picture picture = Confetti(64);
  const Bytes data = EtcEncoder::EncodeEtc2(picture.pixels, 64, 64);
  EXPECT_LT(MeanDifference(picture, DecodePixels(TextureFormat::ETC2_RGB, 64, 64, data)), 4);
}

TEST(ETC1Encoder, WorksOnlyWhereItIsSupported) {
  const Bytes red = Filled(4, 4, {255, 0, 0, 255});
  EXPECT_THROW(ETC1Encoder::EncodeETC1(red, 4, 4), std::runtime_error);
  ETC1EncoderWrapper::IsSupported = true;
  const Bytes blocks = ETC1Encoder::EncodeETC1(red, 4, 4);
  ETC1EncoderWrapper::IsSupported = false;
  EXPECT_THAT(blocks, SizeIs(8));
  EXPECT_GT(DecodePixels(TextureFormat::ETC1_RGB, 4, 4, blocks).pixels[0], 250);
}

TEST(ETC1Encoder, HalvesByKeepingOneBlockOfFour) {
  Bytes blocks(16 * 8);
  for (std::size_t i = 0; i < blocks.size(); ++i) blocks[i] = std::uint8_t(i / 8);
  const Bytes half = ETC1Encoder::HalfScaleETC1(blocks, 16, 16), flat = ETC1Encoder::HalfScaleETC1(blocks, 16, 8);
  ASSERT_THAT(half, SizeIs(32));
  EXPECT_THAT((std::array{half[0], half[8], half[16], half[24]}), ElementsAre(0, 2, 8, 10));
  EXPECT_THAT(flat, SizeIs(16));
  EXPECT_THROW(ETC1Encoder::HalfScaleETC1(blocks, 16, 20), std::out_of_range);
}

TEST(TextureEncoder, NamesWhatItCompressed) {
  const auto plain = Texture::Create(8, 8, TextureFormat::RGB24);
  plain->Name = "skirt";
  const auto compressed = TextureEncoder::Compress(plain, TextureEncoder::PVRTC);
  ASSERT_TRUE(compressed);
  EXPECT_EQ(compressed->Name, "skirt_PVRTC_RT");
  EXPECT_EQ(compressed->Format(), TextureFormat::PVRTC_RGB4);
  EXPECT_FALSE(TextureEncoder::Compress(compressed, TextureEncoder::PVRTC));
  EXPECT_FALSE(TextureEncoder::Compress(nullptr, TextureEncoder::PVRTC));
  EXPECT_FALSE(TextureEncoder::Compress(Texture::Create(4, 4), TextureEncoder::PVRTC));
  EXPECT_THROW(TextureEncoder::Compress(plain, TextureEncoder::Default), std::runtime_error);
}

}  // namespace
