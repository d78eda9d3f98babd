#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"

namespace {

constexpr float Pi = 3.14159265f;

// A tube of 5,000 triangles that bends with 20 bones: a limb, or a garment over it.
std::shared_ptr<Mesh> Tube(float radius, float height) {
  constexpr int Around = 50, Rows = 50, Bones = 20;
  std::vector<Vec3> points, normals;
  std::vector<Vec2> uvs;
  std::vector<BoneWeight> weights;
  std::vector<int> triangles;
  for (int row = 0; row <= Rows; ++row)
    for (int i = 0; i <= Around; ++i) {
      const float angle = float(i) / Around * 2 * Pi, up = float(row) / Rows, bone = up * (Bones - 1);
      normals.push_back({std::cos(angle), 0, std::sin(angle)});
      points.push_back(normals.back() * radius + Vec3(0, up * height));
      uvs.push_back({float(i) / Around, up});
      weights.push_back({{int(bone), std::min(int(bone) + 1, Bones - 1)}, {1 - bone + std::floor(bone), bone - std::floor(bone)}});
      if (row == Rows || i == Around) continue;
      const int at = row * (Around + 1) + i, above = at + Around + 1;
      triangles.insert(triangles.end(), {at, at + 1, above, at + 1, above + 1, above});
    }
  auto mesh = std::make_shared<Mesh>();
  mesh->SetVertices(std::move(points));
  mesh->SetNormals(std::move(normals));
  mesh->SetUvs(0, std::move(uvs));
  mesh->SetBoneWeights(std::move(weights));
  mesh->SetBindPoses(std::vector<Matrix4>(Bones));
  mesh->SetTriangles(std::move(triangles));
  mesh->RecalculateBounds();
  return mesh;
}

std::shared_ptr<Texture> Checks() {
  Picture picture(512, 512);
  for (int i = 0; i < 512 * 512; ++i) {
    const std::uint8_t value = (i % 512 / 32 + i / 512 / 32) % 2 ? 220 : 120;
    std::fill_n(&picture.pixels[std::size_t(i) * 4], 4, value);
    picture.pixels[std::size_t(i) * 4 + 3] = 255;
  }
  return Texture::Of(picture);
}

// 50,000 triangles that cover a good third of the screen, half of them cloth with two sides.
struct DressedFigure {
  DressedFigure() {
    camera.Owner().SetLocalPosition({0, 0, -5});
    camera.Background = Color();
    const auto picture = Checks();
    for (int i = 0; i < 10; ++i) {
      Object& part = engine.Scene().AddChild("part");
      part.SetLocalPosition({float(i % 5 - 2) * 0.15f, i < 5 ? -0.9f : 0.f});
      auto& renderer = part.Add<SkinnedMeshRenderer>();
      renderer.SharedMesh = Tube(0.09f, 0.85f);
      const Shader* shader = Shader::Find(i % 2 ? "Pellida/Surface/Skin" : "Transparent/Cutout/Diffuse TwoSided");
      renderer.SharedMaterials = {std::make_shared<Material>(shader)};
      renderer.SharedMaterials[0]->SetTexture("_MainTex", picture);
      Object* bone = &part;
      for (std::size_t k = 0; k < renderer.SharedMesh->BindPoses().size(); ++k) renderer.Bones.push_back(bone = &bone->AddChild("bone"));
    }
    engine.Step(0.016f);
  }

  Engine engine;
  Camera& camera = engine.Scene().AddChild("camera").Add<Camera>();
};

void FrameWithAFigure(benchmark::State& state) {
  DressedFigure figure;
  Renderer& renderer = Renderer::Current();
  const RenderTarget target(1080, 2340, int(state.range(0)));
  Painter painter;
  for (auto _ : state) {
    painter.Clear();
    figure.engine.Ui().Draw(painter);
    renderer.Clear({});
    renderer.Draw(painter, {0, 0, 1080, 2340}, Screen::Size());
    target.Wait();
  }
}

// What the game does itself, before the driver takes over.
void PaintAFigure(benchmark::State& state) {
  DressedFigure figure;
  Painter painter;
  for (auto _ : state) {
    painter.Clear();
    figure.engine.Ui().Draw(painter);
  }
}

}  // namespace

BENCHMARK(FrameWithAFigure)->Arg(1)->Arg(4)->ArgName("samples")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(PaintAFigure)->Unit(benchmark::kMicrosecond);
