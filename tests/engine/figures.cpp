#include <gmock/gmock.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Figures.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/ScreenPicture.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "tests/engine/ui_fixture.h"

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

enum class Main { None, Red, Green, Blue };

// Which of the three colours a pixel shows, however it is lit.
Main MainOf(const std::uint8_t* p) {
  const int strongest = std::max({p[0], p[1], p[2]}), others = p[0] + p[1] + p[2] - strongest;
  if (strongest < 60 || others > strongest / 2) return Main::None;
  return strongest == p[0] ? Main::Red : strongest == p[1] ? Main::Green : Main::Blue;
}

// A square before the camera, seen from its front.
std::shared_ptr<Mesh> Square(float half = 0.5f) {
  auto mesh = std::make_shared<Mesh>();
  mesh->SetVertices({{-half, -half}, {-half, half}, {half, half}, {half, -half}});
  mesh->SetNormals(std::vector<Vec3>(4, {0, 0, -1}));
  mesh->SetUvs(0, {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
  mesh->SetTriangles({0, 1, 2, 0, 2, 3});
  mesh->RecalculateBounds();
  return mesh;
}

// A camera whose view is as high as the screen and two units high, between a green canvas behind it and one before it.
class FiguresTest : public UiTest {
 protected:
  Camera& camera = engine.Scene().AddChild("camera").Add<Camera>();

  FiguresTest() {
    canvas.Get<Canvas>()->RenderMode = RenderMode::ScreenSpaceCamera;
    MakeBox("behind", {0, 0, 1080, 2340}).Box->paint = Green;
    camera.Owner().SetLocalPosition({0, 0, -10});
    camera.Depth = 2;
  }

  MeshRenderer& Show(std::shared_ptr<Mesh> mesh, const Color& color, std::string_view shader = "Diffuse", Vec3 at = {}) {
    Object& object = engine.Scene().AddChild("surface");
    object.SetLocalPosition(at);
    object.Add<MeshFilter>().SharedMesh = std::move(mesh);
    auto& renderer = object.Add<MeshRenderer>();
    renderer.SharedMaterials = {std::make_shared<Material>(Shader::Find(shader))};
    renderer.SharedMaterials[0]->SetColor("_Color", color);
    return renderer;
  }

  Picture ScreenPicture() {
    Painter painter;
    engine.Ui().Draw(painter);
    return Render(painter, 108, 234, Screen::Size());
  }
};

TEST_F(FiguresTest, StandBetweenTheCanvases) {
  Object& front = engine.Scene().AddChild("front");
  front.Add<Canvas>().RenderMode = RenderMode::ScreenSpaceCamera;
  front.Get<Canvas>()->SortingOrder = 3;
  MakeBox("before", {0, 0, 1080, 1170}, &front).Box->paint = Blue;
  Show(Square(0.3f), Red);
  const Picture picture = ScreenPicture();
  EXPECT_EQ(MainOf(picture.At(54, 130)), Main::Red);
  EXPECT_EQ(MainOf(picture.At(54, 100)), Main::Blue) << "the canvas before it";
  EXPECT_EQ(MainOf(picture.At(54, 200)), Main::Green) << "the canvas behind it";
}

// Whatever their shader does otherwise.
TEST_F(FiguresTest, CanBeBlendedByTheirMaterial) {
  Material& material = *Show(Square(0.3f), Red.WithAlpha(0.5f)).SharedMaterials[0];
  const int solid = ScreenPicture().At(54, 117)[1];
  material.SetFloat("_Mode", 2);
  EXPECT_GT(ScreenPicture().At(54, 117)[1], solid + 60) << "the canvas behind it";
  material.SetFloat("_Mode", 0);
  EXPECT_EQ(ScreenPicture().At(54, 117)[1], solid);
}

// Without a graphics chip, too, where a window has one sample for each pixel.
TEST_F(FiguresTest, HaveSmoothOutlines) {
  Show(Square(0.3f), Red);
  const Viewport view{0, 0, 108, 234};
  Renderer& renderer = Renderer::Current();
  const RenderTarget window(view.width, view.height);
  ::ScreenPicture picture;
  if (picture.TakeDown(engine.Ui(), view)) picture.Draw(renderer, false);
  const Picture shown = window.Read();
  const int red = shown.At(54, 117)[0];
  int mixed = 0;
  for (int x = 0; x < view.width; ++x) mixed += shown.At(x, 117)[0] > 0 && shown.At(x, 117)[0] < red;
  EXPECT_EQ(mixed, 4) << "two at each side";
}

// And are drawn again only once one would see it.
TEST_F(FiguresTest, LookAsOnPhotosWhileTheyStandStill) {
  Object& figure = Show(Square(0.3f), Red).Owner();
  figure.SetLocalAngles({0, 0, 20});
  const Viewport view{0, 0, 108, 234};
  Renderer& renderer = Renderer::Current();
  const RenderTarget window(view.width, view.height);
  ::ScreenPicture picture;
  const auto show = [&] {
    int drawn = 0;
    for (; picture.TakeDown(engine.Ui(), view, FigurePace::WhenSeen); ++drawn) picture.Draw(renderer, true);
    return drawn;
  };
  while (picture.TakeDown(engine.Ui(), view)) picture.Draw(renderer, true);
  EXPECT_EQ(window.Read().pixels, ScreenPicture().pixels);
  const float pixel = 2 * camera.Size / float(view.height);
  const auto breathe = [&](float by) { figure.SetLocalPosition(figure.LocalPosition() + Vec3(0, by * pixel)); };
  breathe(0.2f);
  EXPECT_EQ(show(), 0);
  breathe(0.2f);
  EXPECT_GT(show(), 0);
  EXPECT_EQ(window.Read().pixels, ScreenPicture().pixels);
  breathe(5);
  show();
  EXPECT_NE(window.Read().pixels, ScreenPicture().pixels) << "there is no time for that while a hand moves her";
}

// A window that keeps its picture doesn't draw them again while they stand still.
TEST_F(FiguresTest, LieUnderWhatMovesAboveThem) {
  Object& front = engine.Scene().AddChild("front");
  front.Add<Canvas>().SortingOrder = 3;
  Image& box = MakeBox("before", {100, 900, 300, 300}, &front);
  MeshRenderer& figure = Show(Square(0.3f), Red);
  const Viewport view{0, 0, 108, 234};
  Renderer& renderer = Renderer::Current();
  ::ScreenPicture partly;
  const RenderTarget kept(view.width, view.height);
  for (int step = 0; step < 8; ++step) {
    box.Color.b = float(step) / 8;
    if (step == 5) figure.SharedMaterials[0]->SetColor("_Color", Blue);
    engine.Step(0.016f);
    while (partly.TakeDown(engine.Ui(), view)) partly.Draw(renderer, true);
    const Picture part = kept.Read();
    ::ScreenPicture whole;
    const RenderTarget fresh(view.width, view.height);
    while (whole.TakeDown(engine.Ui(), view)) whole.Draw(renderer, false);
    EXPECT_EQ(part.pixels, fresh.Read().pixels) << step;
  }
}

TEST_F(FiguresTest, ShowTheFrontOfTrianglesAndHideWhatLiesBehind) {
  MeshRenderer& near = Show(Square(0.2f), Red, "Diffuse", {0, 0, -1});
  Show(Square(0.4f), Blue);
  EXPECT_EQ(MainOf(ScreenPicture().At(54, 117)), Main::Red);
  near.Owner().SetLocalAngles({0, 180, 0});
  EXPECT_EQ(MainOf(ScreenPicture().At(54, 117)), Main::Blue) << "from behind there is nothing to see";
  near.SharedMaterials[0]->Shader = Shader::Find("Transparent/Cutout/Diffuse TwoSided");
  EXPECT_EQ(MainOf(ScreenPicture().At(54, 117)), Main::Red) << "cloth has two sides";
  near.Owner().SetLayer(5);
  camera.Layers = ~(1u << 5);
  EXPECT_EQ(MainOf(ScreenPicture().At(54, 117)), Main::Blue) << "on a layer that the camera doesn't see";
}

TEST_F(FiguresTest, FollowTheirBonesAsAPosedMeshDoes) {
  auto cloth = std::make_shared<Mesh>();
  constexpr int Rows = 20;
  std::vector<Vec3> points;
  std::vector<int> triangles;
  std::vector<BoneWeight> weights;
  for (int i = 0; i <= Rows; ++i) {
    const float y = float(i) / Rows;
    points.insert(points.end(), {{-0.2f, y - 0.5f, 0}, {0.2f, y - 0.5f, 0}});
    weights.insert(weights.end(), 2, {{0, 1, 2, 99}, {3 * (1 - y), 3 * y, 0.2f, 0.3f}});  // one is missing, one never was
    if (i < Rows) triangles.insert(triangles.end(), {2 * i, 2 * i + 2, 2 * i + 3, 2 * i, 2 * i + 3, 2 * i + 1});
  }
  cloth->SetVertices(points);
  cloth->SetNormals(std::vector<Vec3>(points.size(), {0, 0, -1}));
  cloth->SetBoneWeights(weights);
  cloth->SetBindPoses({Matrix4(), Matrix4::Of({0, -0.4f}, {}, {1, 1, 1}), Matrix4()});
  cloth->SetTriangles(triangles);
  Object &hip = engine.Scene().AddChild("hip"), &chest = hip.AddChild("chest");
  hip.SetLocalAngles({20, 0, 30});
  chest.SetLocalPosition({0.3f, 0.4f});
  chest.SetLocalAngles({0, 0, -80});

  auto& skinned = engine.Scene().AddChild("skinned").Add<SkinnedMeshRenderer>();
  skinned.Owner().SetLocalPosition({0.1f, 0.1f});
  skinned.SharedMesh = cloth;
  skinned.Bones = {&hip, &chest, nullptr};
  skinned.SharedMaterials = {std::make_shared<Material>(Shader::Find("Transparent/Cutout/Diffuse TwoSided"))};
  const Picture moved = camera.ToPicture(200, 200);
  skinned.SetEnabled(false);
  Show(skinned.ShownMesh(), {}, "Transparent/Cutout/Diffuse TwoSided", {0.1f, 0.1f});
  const Picture posed = camera.ToPicture(200, 200);

  int shown = 0, different = 0;
  for (std::size_t i = 0; i < posed.pixels.size(); i += 4) {
    shown += posed.pixels[i + 3] == 255;
    different += std::abs(posed.pixels[i] - moved.pixels[i]) > 3;
  }
  EXPECT_GT(shown, 1000);
  EXPECT_LT(different, 10);
}

// Left half clear, right half as given.
std::shared_ptr<Texture> HalfClear(std::uint8_t alpha) {
  Picture picture(16, 16);
  for (int i = 0; i < 16 * 16; ++i) {
    std::uint8_t* pixel = &picture.pixels[std::size_t(i) * 4];
    std::fill_n(pixel, 3, 255);
    pixel[3] = i % 16 < 8 ? 0 : alpha;
  }
  return Texture::Of(picture);
}

TEST_F(FiguresTest, HaveHolesAndVeils) {
  Show(Square(0.4f), Blue);
  const auto lace = Show(Square(0.4f), Red, "Transparent/Cutout/Diffuse TwoSided", {0, 0, -1}).SharedMaterials[0];
  lace->SetTexture("_MainTex", HalfClear(100));
  lace->SetFloat("_Cutoff", 0.25f);
  EXPECT_EQ(MainOf(ScreenPicture().At(34, 117)), Main::Blue);
  EXPECT_EQ(MainOf(ScreenPicture().At(74, 117)), Main::Red);
  lace->SetFloat("_Cutoff", 0.5f);
  EXPECT_EQ(MainOf(ScreenPicture().At(74, 117)), Main::Blue) << "clearer than the cut";

  lace->Shader = Shader::Find("Transparent/Diffuse TwoSided");
  const Picture picture = ScreenPicture();
  EXPECT_EQ(MainOf(picture.At(34, 117)), Main::Blue);
  const std::uint8_t* veil = picture.At(74, 117);
  EXPECT_GT(veil[0], 60) << "the veil";
  EXPECT_GT(veil[2], 90) << "and what lies behind it";
}

TEST_F(FiguresTest, AreDrawnByQueueThenCutOutFirstThenFromBackToFront) {
  const auto veil = [&](const Color& color, float z, int queue) {
    auto& shown = Show(Square(0.4f), color.WithAlpha(0.5f), "Transparent/Diffuse TwoSided", {0, 0, z});
    shown.SharedMaterials[0]->RenderQueue = queue;
    return &shown;
  };
  veil(Red, -2, 3000);
  MeshRenderer& far = *veil(Blue, -1, 3000);
  Show(Square(0.4f), Green, "Transparent/Cutout/Diffuse TwoSided").SharedMaterials[0]->RenderQueue = 3000;
  const Picture sorted = ScreenPicture();
  const std::uint8_t* both = sorted.At(54, 117);
  EXPECT_GT(both[0], 100);
  EXPECT_GT(both[2], 45);
  EXPECT_GT(both[1], 45);
  far.SharedMaterials[0]->RenderQueue = 3001;
  EXPECT_LT(ScreenPicture().At(54, 117)[2], 20) << "drawn too late: the nearer veil hides it";
}

TEST_F(FiguresTest, WearTheirOwnValuesAboveTheMaterials) {
  MeshRenderer& dress = Show(Square(0.4f), Red);
  dress.Overrides.SetColor("_Color", Blue);
  EXPECT_EQ(MainOf(ScreenPicture().At(54, 117)), Main::Blue);
  dress.Overrides.Clear();
  EXPECT_EQ(MainOf(ScreenPicture().At(54, 117)), Main::Red);

  Picture colors(2, 1);  // red on the left, blue on the right
  colors.pixels = {255, 0, 0, 255, 0, 0, 255, 255};
  auto texture = Texture::Of(colors);
  texture->Wrap = TextureWrap::Clamp;
  const auto material = dress.SharedMaterials[0];
  material->SetColor("_Color", {});
  material->SetTextureScale("_MainTex", {0, 0});
  material->SetTextureOffset("_MainTex", {1, 0});
  dress.Overrides.SetTexture("_MainTex", texture);
  EXPECT_EQ(MainOf(ScreenPicture().At(30, 117)), Main::Blue) << "where the material places textures";
  dress.Overrides.SetVector("_MainTex_ST", {0, 0, 0, 0});
  EXPECT_EQ(MainOf(ScreenPicture().At(78, 117)), Main::Red);
}

TEST_F(FiguresTest, LookThroughPupilAndLens) {
  const auto eye = Show(Square(0.4f), Red, "Pellida/Surface/Eye Masked").SharedMaterials[0];
  EXPECT_EQ(MainOf(ScreenPicture().At(74, 117)), Main::Red) << "without a lens";
  Picture blue(1, 1);
  blue.pixels = {0, 0, 255, 255};
  eye->SetTexture("_ContactLensTex", Texture::Of(blue));
  EXPECT_EQ(MainOf(ScreenPicture().At(74, 117)), Main::Blue);
}

// A picture whose left half leans to the left and whose right half leans to the right.
std::shared_ptr<Texture> Ridge() {
  Picture picture(16, 16);
  for (int i = 0; i < 16 * 16; ++i) {
    const std::uint8_t lean[] = {0, 128, 0, std::uint8_t(i % 16 < 8 ? 0 : 255)};
    std::ranges::copy(lean, &picture.pixels[std::size_t(i) * 4]);
  }
  return Texture::Of(picture);
}

TEST_F(FiguresTest, HaveReliefWhereAGraphicsChipDrawsIt) {
  MeshRenderer& skin = Show(Square(0.4f), Color(0.5f, 0.5f, 0.5f), "Pellida/Surface/Skin");
  const auto isBrighterOnTheLeft = [&] {  // where the key light comes from
    const Picture picture = ScreenPicture();
    const int left = picture.At(34, 117)[0], right = picture.At(74, 117)[0];
    return left > right + 10 ? 1 : left < right - 10 ? -1 : 0;
  };
  const Picture flat = ScreenPicture();
  skin.SharedMaterials[0]->SetTexture("_BumpMap", Ridge());
  EXPECT_EQ(ScreenPicture().pixels, flat.pixels) << "a processor leaves it out";
  engine.Figures().HasRelief = true;
  EXPECT_EQ(isBrighterOnTheLeft(), 1);
  const auto mirrored = Square(0.4f);
  mirrored->SetUvs(0, {{1, 0}, {1, 1}, {0, 1}, {0, 0}});
  skin.Get<MeshFilter>()->SharedMesh = mirrored;
  EXPECT_EQ(isBrighterOnTheLeft(), 1) << "both its place and the way it leans are turned";
  skin.SharedMaterials[0]->SetTextureScale("_BumpMap", {0, 1});
  skin.SharedMaterials[0]->SetTextureOffset("_BumpMap", {0.9f, 0});
  EXPECT_EQ(isBrighterOnTheLeft(), 0) << "the same everywhere";
}

TEST_F(FiguresTest, AreLitByTheirScene) {
  Show(Square(0.4f), Color(0.5f, 0.5f, 0.5f));
  const auto at = [&](int x) { return int(ScreenPicture().At(x, 117)[0]); };
  const int plain = at(54);
  Light& sun = engine.Scene().AddChild("sun").Add<Light>();
  sun.Kind = Light::Type::Directional;
  sun.Owner().SetLocalAngles({0, 60, 0});
  const int aside = at(54);
  sun.Owner().SetLocalAngles({});
  EXPECT_GT(at(54), aside + 10) << "it shines straight at them";
  sun.Intensity = 0;
  EXPECT_LT(at(54), plain - 20) << "the others shine as before";
  sun.Kind = Light::Type::Spot;
  sun.Intensity = 2;
  sun.Owner().SetLocalPosition({-0.2f, 0, -1});
  sun.SpotAngle = 20;
  EXPECT_GT(at(34), at(84) + 50) << "beside its cone it is dark";
  Light& bulb = engine.Scene().AddChild("bulb").Add<Light>();
  bulb.Kind = Light::Type::Point;
  bulb.Intensity = 0.1f;
  const int dim = at(84);
  bulb.Intensity = 1;
  EXPECT_GT(at(84), dim + 20);
  for (Light* light : {&sun, &bulb}) light->SetEnabled(false);
  EXPECT_EQ(at(54), plain);
}

TEST_F(FiguresTest, FollowChangesOfTheirMesh) {
  const auto mesh = Square(0.4f);
  Show(mesh, Red);
  EXPECT_EQ(MainOf(ScreenPicture().At(74, 97)), Main::Red);
  mesh->SetTriangles({0, 1, 2});
  EXPECT_EQ(MainOf(ScreenPicture().At(74, 97)), Main::Green) << "the lower right one is left out";
  EXPECT_EQ(MainOf(ScreenPicture().At(34, 137)), Main::Red);
  mesh->Destroy();
  EXPECT_EQ(MainOf(ScreenPicture().At(34, 137)), Main::Green);
}

TEST_F(FiguresTest, StandBesideEachOtherBeforeTwoCameras) {
  Show(Square(), Red, "Diffuse", {0, 0, -5});
  Show(Square(), Blue).Owner().SetLayer(1);
  camera.Layers = 1;
  camera.View = {-0.5f, 0, 1, 1};
  Camera& second = engine.Scene().AddChild("second").Add<Camera>();
  second.Owner().SetLocalPosition({0, 0, -10});
  second.Depth = 4;
  second.Layers = 2;
  second.View = {0.25f, 0.25f, 0.5f, 0.5f};
  const Picture picture = ScreenPicture();
  EXPECT_EQ(MainOf(picture.At(10, 117)), Main::Red);
  EXPECT_EQ(MainOf(picture.At(40, 117)), Main::Blue) << "later cameras see past the depths of earlier ones";
  EXPECT_EQ(MainOf(picture.At(100, 117)), Main::Green) << "cut off where its part of the screen ends";
}

TEST_F(FiguresTest, AreMovedAndCutLikeWidgets) {
  Show(Square(0.3f), Red);
  Painter painter;
  {
    const auto placed = painter.Placed(Affine::Scale({0.5f, 0.5f}));
    const auto clipped = painter.Clipped({0, 0, 540, 2340});
    engine.Ui().Draw(painter);
  }
  const Picture picture = Render(painter, 108, 234, Screen::Size());
  EXPECT_EQ(MainOf(picture.At(25, 58)), Main::Red);
  EXPECT_EQ(picture.At(30, 58)[3], 0);
}

TEST_F(FiguresTest, KeepTheirShapeInPhotosWithSmoothEdges) {
  Show(Square(0.25f), Red).Owner().SetLocalAngles({0, 0, 45});
  for (const auto& [width, height] : {std::pair(200, 100), {100, 200}}) {
    const Picture photo = camera.ToPicture(width, height);
    const int reach = int(0.25f * std::sqrt(2.f) * float(height) / 2);
    EXPECT_EQ(photo.At(width / 2 + reach - 3, height / 2)[3], 255);
    EXPECT_EQ(photo.At(width / 2 + reach + 3, height / 2)[3], 0);
    int smooth = 0;
    for (std::size_t i = 3; i < photo.pixels.size(); i += 4) smooth += photo.pixels[i] > 0 && photo.pixels[i] < 255;
    EXPECT_GT(smooth, 10);
  }
}

}  // namespace
