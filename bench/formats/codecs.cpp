#include <benchmark/benchmark.h>

#include <random>

#include "engine/data/PixelDecoder.h"
#include "engine/data/Texture.h"
#include "formats/imaging/ETCTranscoder.h"
#include "formats/imaging/EtcEncoder.h"
#include "formats/imaging/PVRTCEncoder.h"

namespace {

constexpr int Side = 1024;

Bytes RandomBytes(std::size_t size) {
  std::mt19937 random;
  Bytes data(size);
  for (std::uint8_t& byte : data) byte = std::uint8_t(random());
  return data;
}

void CountPixels(benchmark::State& state) {
  state.counters["megapixels"] = benchmark::Counter(double(state.iterations()) * Side * Side / 1e6, benchmark::Counter::kIsRate);
}

void Decode(benchmark::State& state, TextureFormat format) {
  const Bytes data = RandomBytes(BytesFor(format, Side, Side));
  for (auto _ : state) benchmark::DoNotOptimize(DecodePixels(format, Side, Side, data));
  CountPixels(state);
}

// Skin, cloth and folds change softly; a little grain keeps the encoders busy.
Bytes SoftPixels() {
  Bytes pixels = RandomBytes(Side * Side * 4);
  for (std::size_t i = 0; i < pixels.size(); ++i) {
    const std::size_t x = i / 4 % Side, y = i / 4 / Side, channel = i % 4;
    pixels[i] = std::uint8_t(x / 8 + y / 16 + channel * 16 + pixels[i] % 8);
  }
  return pixels;
}

Picture SoftPicture() {
  Picture picture(Side, Side);
  picture.pixels = SoftPixels();
  return picture;
}

void Read(benchmark::State& state, Bytes (*write)(const Picture&)) {
  const Bytes file = write(SoftPicture());
  for (auto _ : state) benchmark::DoNotOptimize(DecodePicture(file));
  CountPixels(state);
}

void MergeAlpha(benchmark::State& state) {
  const Bytes blocks = EtcEncoder::EncodeEtc1(SoftPixels(), Side, Side);
  for (auto _ : state) benchmark::DoNotOptimize(ETCTranscoder::TranscodeCombine(blocks, blocks));
  CountPixels(state);
}

void Encode(benchmark::State& state, Bytes encode(std::span<const std::uint8_t>, int, int)) {
  const Bytes pixels = SoftPixels();
  for (auto _ : state) benchmark::DoNotOptimize(encode(pixels, Side, Side));
  CountPixels(state);
}

}  // namespace

BENCHMARK_CAPTURE(Decode, Etc2, TextureFormat::ETC2_RGB);
BENCHMARK_CAPTURE(Decode, Etc2WithHoles, TextureFormat::ETC2_RGBA1);
BENCHMARK_CAPTURE(Decode, Etc2WithAlpha, TextureFormat::ETC2_RGBA8);
BENCHMARK_CAPTURE(Decode, EacRedGreen, TextureFormat::EAC_RG);
BENCHMARK_CAPTURE(Decode, Pvrtc, TextureFormat::PVRTC_RGBA4);
BENCHMARK_CAPTURE(Decode, Bc3, TextureFormat::BC3);
BENCHMARK_CAPTURE(Read, Png, EncodePng);
BENCHMARK_CAPTURE(Read, Jpeg, [](const Picture& picture) { return EncodeJpeg(picture); });
BENCHMARK(MergeAlpha);
BENCHMARK_CAPTURE(Encode, Etc2WithAlpha, EtcEncoder::EncodeEtc2WithAlpha);
BENCHMARK_CAPTURE(Encode, Pvrtc, PVRTCEncoder::EncodeToPVRTC);
