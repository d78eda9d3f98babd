#include <benchmark/benchmark.h>

#include "avatar/components/MaterialComponent.h"
#include "avatar/components/TattooRendererComponent.h"
#include "tests/avatar/SampleBundle.h"

using namespace Tovani::Ozu;

namespace {

constexpr int Detail = 250;  // 8000 triangles, as many as a garment has

void ReadPackage(benchmark::State& state) {
  const Bytes package = sample::Package(Detail, 256);
  for (auto _ : state) benchmark::DoNotOptimize(sample::Read(package));
}
BENCHMARK(ReadPackage)->Unit(benchmark::kMillisecond);

// From the package in memory to a garment that follows her bones.
void PutOn(benchmark::State& state) {
  Engine engine;
  const auto bundle = sample::Read(sample::Package(Detail, 256));
  const auto body = sample::Import(*bundle);
  for (auto _ : state) {
    const auto garment = sample::Import(*bundle);
    garment->AttachTo(body);
    garment->AddSkinBindBoneSource(body);
    garment->ApplySkinBind();
    state.PauseTiming();
    garment->Owner().Destroy();
    engine.Step(0);
    state.ResumeTiming();
  }
}
BENCHMARK(PutOn)->Unit(benchmark::kMillisecond);

// A whole face: lips, lids, blush, brows and paint on skin that nobody has painted before.
void MakeUpFace(benchmark::State& state) {
  Engine engine;
  Object& renderer = engine.Scene().AddChild("renderer");
  renderer.SetTag(std::string(TattooRendererComponent::Tag));
  renderer.Add<TattooRendererComponent>();
  OzuBundle head = sample::Squares({"head_Material"}), paint("paint");
  sample::AddTexture(head, "skin", sample::Plain(1024, 512, {204, 204, 204, 255}));
  Picture spot = sample::Plain(256, 192, {0, 0, 0, 0});
  for (int y = 4; y < 188; ++y)
    for (int x = 4; x < 252; ++x) std::fill_n(spot.At(x, y), 4, std::uint8_t(x));
  sample::AddTexture(paint, "spot", spot);
  for (auto _ : state) {
    state.PauseTiming();
    const auto girl = sample::Import(head);
    state.ResumeTiming();
    for (const float place : {0.f, -0.5f, -1.f, -1.5f, -2.f}) {
      auto product = std::make_shared<MaterialCustomizer>();
      product->DecompressedTextures = paint.DecompressedTextures;
      MaterialCustomItem layer{"BlendLayer", "head_Material", "Texture", "", "filename", "spot"};
      layer.uvTiling = {4, 512 / 192.f};
      layer.uvOffset = {place, place / 2};
      product->AddItem(std::make_shared<MaterialCustomItem>(layer));
      girl->ApplyMaterialCustomizers(product, false);
    }
    girl->RenderMaterials(CosmeticPart::None);
    state.PauseTiming();
    girl->Owner().Destroy();
    engine.Step(0);
    state.ResumeTiming();
  }
}
BENCHMARK(MakeUpFace)->Unit(benchmark::kMillisecond);

}  // namespace
