#include <benchmark/benchmark.h>

#include <random>

#include "engine/data/PixelDecoder.h"
#include "engine/data/Texture.h"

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

}  // namespace

BENCHMARK_CAPTURE(Decode, Etc2, TextureFormat::ETC2_RGB);
BENCHMARK_CAPTURE(Decode, Etc2WithHoles, TextureFormat::ETC2_RGBA1);
BENCHMARK_CAPTURE(Decode, Etc2WithAlpha, TextureFormat::ETC2_RGBA8);
BENCHMARK_CAPTURE(Decode, EacRedGreen, TextureFormat::EAC_RG);
