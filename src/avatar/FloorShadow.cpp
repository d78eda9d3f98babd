#include "avatar/FloorShadow.h"

namespace {

constexpr Color Tone{0.22f, 0.13f, 0.18f, 0.55f};  // in its middle
constexpr float Flatness = 0.2f;                   // of its width: the places' floors are painted from so high
constexpr float AroundFeet = 0.34f, AroundHem = 1.2f;
constexpr float Behind = 1;  // her, where the camera looks

std::shared_ptr<Texture> SoftDisc() {
  constexpr int Size = 64;
  Picture disc(Size, Size);
  for (int y = 0; y < Size; ++y)
    for (int x = 0; x < Size; ++x) {
      const Vec2 place = Vec2(float(x) + 0.5f, float(y) + 0.5f) * (2.f / Size) - Vec2(1, 1);
      const float inside = std::max(0.f, 1 - Dot(place, place));
      std::fill_n(disc.At(x, y), 3, 255);
      disc.At(x, y)[3] = std::uint8_t(inside * inside * 255);
    }
  return Texture::Of(std::move(disc));
}

std::shared_ptr<Mesh> Square() {
  auto square = std::make_shared<Mesh>();
  square->SetVertices({{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}});
  square->SetUvs(0, {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
  square->SetTriangles({0, 1, 2, 0, 2, 3});
  square->RecalculateBounds();
  return square;
}

}  // namespace

void FloorShadow::Below(CharacterComponent& figure) {
  auto& shadow = figure.Owner().AddChild("Shadow").Add<FloorShadow>();
  shadow.Figure = &figure;
  shadow.LeftToe = figure.Owner().FindChild("LToe"), shadow.RightToe = figure.Owner().FindChild("RToe");
}

void FloorShadow::OnCreated() {
  const auto material = std::make_shared<Material>(Shader::Find("Transparent/Diffuse TwoSided"));
  material->RenderQueue = 0;  // before all that she wears
  material->SetColor("_Color", Tone);
  material->SetTexture("_MainTex", SoftDisc());
  Owner().Add<MeshFilter>().SharedMesh = Square();
  Owner().Add<MeshRenderer>().SharedMaterials = {material};
  Owner().SetLocalScale({});  // until it knows how she stands
}

// It stays before the camera when she turns.
void FloorShadow::OnLateFrame() {
  if (!Figure || !LeftToe || !RightToe) return;
  const Vec3 left = LeftToe->Position(), right = RightToe->Position(), floor = Figure->Owner().Position();
  const float scale = Figure->Owner().LocalToWorld().Direction({0, 1, 0}).Length(), stance = std::abs(left.x - right.x) / scale;
  const float width = std::max(stance + AroundFeet, Figure->WidthOfHem() * AroundHem), height = width * Flatness;
  Owner().SetRotation({});
  Owner().SetLocalScale({width, height, 1});
  Owner().SetPosition({(left.x + right.x) / 2, floor.y + height * scale / 4, floor.z + Behind});
}
