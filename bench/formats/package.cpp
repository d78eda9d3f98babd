#include <benchmark/benchmark.h>

#include "base/Log.h"
#include "engine/data/Texture.h"
#include "formats/imaging/TextureDecoder.h"
#include "formats/ozu/OzuBundle.h"
#include "tests/formats/SamplePackage.h"

// A whole package of about 5 MB, from the file to shapes that can be drawn and the pixels of its textures.
static void ReadPackage(benchmark::State& state) {
  SetLogVolume(LogVolume::Nothing);
  const Bytes package = sample::Package(2000, 2048);
  for (auto _ : state) {
    MemoryStream stream(package);
    Tovani::Ozu::OzuBundle bundle("sleeve.ozu");
    bundle.Preload(stream);
    if (bundle.KruLoaders.size() != 2) state.SkipWithError("the package can't be read");
    for (const auto& [name, decoder] : *bundle.DecompressedTextures) benchmark::DoNotOptimize(decoder->CreateTexture(0)->ToPicture());
  }
  state.counters["bytes"] = double(package.size());
  state.SetBytesProcessed(state.iterations() * std::int64_t(package.size()));
}
BENCHMARK(ReadPackage)->Unit(benchmark::kMillisecond);

// What of it is spent on the format itself.
static void ParseShape(benchmark::State& state) {
  const Bytes shape = sample::Shape(3800);
  for (auto _ : state) {
    MemoryStream stream(shape);
    Tovani::Kru::Kru().Parse(stream);
  }
  state.SetBytesProcessed(state.iterations() * std::int64_t(shape.size()));
}
BENCHMARK(ParseShape)->Unit(benchmark::kMillisecond);
