#include <gmock/gmock.h>

#include "avatar/components/MaterialPropertyBlockSetter.h"
#include "avatar/components/MorphComponent.h"
#include "avatar/components/SkinBindComponent.h"
#include "base/Base64.h"
#include "tests/avatar/SampleBundle.h"

using namespace Tovani::Ozu;
using testing::SizeIs;

namespace {

OzuRootComponent& MakeRoot(Engine& engine, const char* name, std::initializer_list<const char*> bones) {
  auto& root = engine.Scene().AddChild(name).Add<OzuRootComponent>();
  for (const char* bone : bones) root.AddBone(root.Owner().AddChild(bone));
  return root;
}

}  // namespace

TEST(Worn, HangsWhereItBelongs) {
  Engine engine;
  auto& body = MakeRoot(engine, "Body", {"Bip01 Head", "Bip01 L Hand"});
  struct Case {
    const char *name, *parentNode, *parent;
  };
  for (const Case& one : {Case{"bag", "bip01 l hand", "Bip01 L Hand"}, Case{"dress", "", "Body"}, Case{"ring", "Bip01 R Hand", "Body"},
                          Case{"Head", "", "Bip01 Head"}, Case{"texture.9544.ozu", "nose", "Bip01 Head"}}) {
    auto& worn = MakeRoot(engine, one.name, {});
    worn.ParentNode = one.parentNode;
    worn.Owner().SetLocalPosition({1, 2, 3});
    worn.AttachTo(&body);
    EXPECT_EQ(worn.Owner().Parent()->Name(), one.parent) << one.name;
    EXPECT_EQ(worn.Owner().LocalPosition(), Vec3());
    worn.AttachTo(nullptr);
    EXPECT_EQ(worn.Owner().Parent(), nullptr);
  }
}

TEST(Worn, FollowsTheBonesOfItsWearer) {
  Engine engine;
  auto &body = MakeRoot(engine, "Body", {"hip", "knee"}), &head = MakeRoot(engine, "Head", {"hip"});
  auto& skirt = MakeRoot(engine, "skirt", {"knee"});
  skirt.Owner().Add<SkinnedMeshRenderer>();
  auto& skin = skirt.Owner().Add<SkinBindComponent>();
  skin.boneNames = {"Hip", "knee", "tail"};
  skirt.CollectComponents();
  for (auto* source : {&skirt, &head, &body, &head}) skirt.AddSkinBindBoneSource(source);
  skirt.ApplySkinBind();
  EXPECT_EQ(&skin.bones[0]->Parent()->Name(), &body.Owner().Name()) << "the last source wins";
  EXPECT_EQ(skirt.CheckSkinBind(), 1);
  EXPECT_EQ(skirt.Owner().Get<SkinnedMeshRenderer>()->Bones, skin.bones);

  body.Owner().Destroy();
  EXPECT_EQ(skirt.CheckSkinBind(), 3);
  skirt.ApplySkinBind();
  EXPECT_EQ(skin.bones[0]->Parent(), &head.Owner());
  EXPECT_EQ(skin.bones[1]->Parent(), &skirt.Owner());
}

TEST(Worn, HidesWhatLiesBelowIt) {
  Engine engine;
  const auto body = sample::Import(sample::Squares({"body"}));
  const auto mesh = body->MeshFilters.at(0)->SharedMesh;
  mesh->SetUvs(1, {{7.5f, 0}, {8.9f, 0}, {-9.5f, 0}, {0.4f, 0}});  // the third is starched, and the last lies next to none of the points
  Bytes display(1673);
  display[0] = 0x81, display[1] = 0x03;  // points 0, 7, 8 and 9
  const auto covered = ReadCoveredPoints(ToBase64(display));
  EXPECT_EQ(covered.count(), 3u);
  body->HideCovered(covered);
  EXPECT_EQ(mesh->Triangles(0), (std::vector{0, 2, 3}));
  body->HideCovered({});
  EXPECT_THAT(mesh->Triangles(0), SizeIs(6));
  EXPECT_TRUE(ReadCoveredPoints("Sleeve").none());
}

TEST(Worn, FitsIntoWhatIsWornOverIt) {
  Engine engine;
  Outline coat;
  for (int row = 20; row < 40; ++row)
    for (int side = 0; side < coat.Trunk.Sides(); ++side) coat.Trunk.At(row, side) = .15f;
  for (int side = 0; side < coat.Trunk.Sides(); ++side) coat.Trunk.At(10, side) = .4f;
  std::ranges::fill(coat.LeftArm.Radii(), .04f);
  coat = Outline::Read(coat.Text());
  constexpr float axis = -.026f, inside = .7f, below = .2f;

  const auto skirt = sample::Import(sample::Squares({"skirt"}));
  const auto mesh = skirt->MeshFilters.at(0)->SharedMesh;
  mesh->SetUvs(1, std::vector<Vec2>(4));
  const std::vector<Vec3> free = {{.3f, inside, axis}, {.1f, inside, axis}, {.3f, below, axis}, {0, inside, -.5f}};
  mesh->SetVertices(free);
  skirt->FitInto(coat);
  const auto& places = mesh->Vertices();
  EXPECT_NEAR(places[0].x, .148f, .002f);
  EXPECT_EQ(places[1], free[1]) << "narrow enough";
  EXPECT_EQ(places[2], free[2]) << "below the coat's hem";
  EXPECT_LT(axis - places[3].z, .15f);
  skirt->FitInto({});
  EXPECT_EQ(mesh->Vertices(), free) << "the coat is off";
  mesh->SetUvs(1, std::vector<Vec2>(4, {-.5f, 0}));
  skirt->FitInto(coat);
  EXPECT_EQ(mesh->Vertices(), free) << "starched";

  EXPECT_NEAR(coat.Within({.6f, .3074f, axis}).x, .398f, .002f) << "however wide it is";
  Bytes older(coat.Trunk.Radii().size() + coat.LeftArm.Radii().size(), 150);
  std::fill_n(older.begin(), 20 * coat.Trunk.Sides(), 255);
  const Outline stored = Outline::Read(ToBase64(older));
  EXPECT_NEAR(stored.Within(free[0]).x, .148f, .002f) << "packages of an older game are as they were";
  EXPECT_EQ(stored.Within(free[2]), free[2]);

  Outline shirt = coat.Under(coat);
  EXPECT_LT(shirt.Within(free[0]).x, places[0].x - .002f) << "below two things there is less room";
  EXPECT_EQ(Outline().Under(coat), coat) << "but a ring takes none of it";
  constexpr Vec3 wrist{.3135f, .9844f, -.167f};
  EXPECT_NEAR((coat.Within(wrist + Vec3(.088f, .047f, 0), true) - wrist).Length(), .04f, .004f) << "cuffs fit into sleeves";
  EXPECT_NEAR((coat.Within(wrist - Vec3(.088f, .047f, 0), true) - wrist).Length(), .04f, .004f) << "wide ones, too, where a skirt may be";
  const Vec3 onTheRight = (wrist + Vec3(.088f, .047f, 0)) * Vec3(-1, 1, 1);
  EXPECT_EQ(coat.Within(onTheRight, true), onTheRight) << "her other arm wears nothing over it";
  std::ranges::fill(coat.Trunk.Radii(), .1f);
  const Vec3 chest{0, 1.32f, axis - .15f}, shoulder{.12f, 1.32f, axis};
  EXPECT_LT(axis - coat.Within(chest).z, .1f) << "a jumper stays below lapels up to her collarbones";
  EXPECT_EQ(coat.Within(shoulder), shoulder);
  Outline hair;
  std::ranges::fill(hair.Nape.Radii(), .08f);
  EXPECT_NEAR(Outline::Read(hair.Text()).Within({0, 1.4f, axis + .2f}).z - axis, .08f, .003f) << "hoods lie below long hair";
  Outline shawl;
  std::ranges::fill(shawl.Nape.Radii(), .99f);
  const Vec3 back{0, 1.4f, axis + .2f};
  EXPECT_LT(shawl.Under(hair).Within(back).z, hair.Within(back).z - .008f) << "and a coat well below the shawl that hair dents";
  EXPECT_EQ(Outline::Read("Sleeve").Within(free[0]), free[0]);
  EXPECT_TRUE(std::isnan(coat.Within({NAN, inside, INFINITY}).x)) << "a vertex of a damaged mesh stays where it is";
}

TEST(Worn, FallsOverABeltWhereItHangsBehindHer) {
  Outline belt, cape, coat, hair;
  for (int side = 0; side < belt.Trunk.Sides(); ++side) belt.Trunk.At(52, side) = .1f, coat.Trunk.At(52, side) = .15f;
  for (int side = -12; side <= 12; ++side) cape.Trunk.At(52, side) = .15f, hair.Trunk.At(52, side) = .12f;
  WornOver outer;
  outer.Add(belt);
  EXPECT_EQ(outer.For(coat), belt);
  EXPECT_EQ(outer.For(cape), Outline());
  outer.Add(hair);
  EXPECT_EQ(outer.For(cape), hair);
  EXPECT_EQ(outer.For(coat), hair.Under(belt));
}

TEST(Worn, KeepsItsBraidBelowABelt) {
  Engine engine;
  Outline belt;
  for (int row = 27; row < 30; ++row)
    for (int side = 0; side < belt.Trunk.Sides(); ++side) belt.Trunk.At(row, side) = .1f;
  const auto skirt = sample::Import(sample::Squares({"skirt"}));
  const auto mesh = skirt->MeshFilters.at(0)->SharedMesh;
  const std::vector<int> corners = {0, 2, 1, 1, 2, 3, 4, 6, 5, 5, 6, 7};
  std::vector<Vec3> places;
  for (const float y : {.3f, 1.f}) places.insert(places.end(), {{-.3f, y, -.2f}, {.3f, y, -.2f}});
  for (const float y : {.64f, .65f}) places.insert(places.end(), {{-.05f, y, -.202f}, {.05f, y, -.202f}});
  mesh->SetVertices(places);
  mesh->SetTriangles(corners);
  mesh->SetUvs(1, std::vector<Vec2>(places.size()));
  skirt->FitInto(belt);
  EXPECT_NE(mesh->Vertices(), places);
  skirt->FitInto({});
  mesh->SetTrimmings(std::make_shared<Trimmings>(places, corners));
  skirt->FitInto(belt);
  EXPECT_EQ(mesh->Vertices(), places) << "the cloth below the braid goes on as it was";
}

namespace {

// Where one vertex is at that point of a channel, when the mesh has it at 0 and the targets further along x.
float Shaped(std::vector<float> percentages, std::vector<float> targets, float value) {
  MorphChannel channel;
  channel.TargetPercentages = std::move(percentages);
  for (const float x : targets) channel.Targets.push_back({std::make_shared<std::vector<Vec3>>(1, Vec3(x, 0))});
  channel.ParameterValue = value;
  const std::vector<Vec3> base(1);
  auto result = base;
  (channel.TargetCount() == 1 ? MorphComponent::LinearMorphing : MorphComponent::ProgressiveMorphing)(result, base, channel);
  return result[0].x;
}

}  // namespace

TEST(FaceShape, PassesThroughItsTargets) {
  EXPECT_FLOAT_EQ(Shaped({}, {2}, 150), 3);
  for (const auto& [value, x] : {std::pair{-5.f, 0.f}, {0, 0}, {50, 1}, {100, 3}, {120, 3}})
    EXPECT_FLOAT_EQ(Shaped({50, 100}, {1, 3}, value), x) << value;
  EXPECT_FLOAT_EQ(Shaped({0, 50, 100}, {-1, 0, 1}, 50), 0);
  EXPECT_FLOAT_EQ(Shaped({20, 60}, {1, 3}, 80), 3) << "beyond the last target";
  EXPECT_FLOAT_EQ(Shaped({50, 50}, {1, 3}, 50), 3) << "two at one place";
  const float between = Shaped({50, 100}, {1, 3}, 75);
  EXPECT_TRUE(between > 1 && between < 3) << between;
}

TEST(FaceShape, StartsFromTheMeshEachTime) {
  Engine engine;
  const auto asset = sample::Import(*sample::Read(sample::Package()));
  const auto mesh = asset->SkinnedMeshRenderers[0]->SharedMesh;
  const auto shape = [&](float width) {
    MapIgnoringCase<float> values;
    values.Add("Width", width);
    asset->ApplyMorph(values);
    return mesh->Vertices();
  };
  const auto narrow = shape(0), wide = shape(100);
  EXPECT_NEAR(narrow[0].x, 1, 1e-5f);
  EXPECT_NEAR(wide[0].x, 1.5f, 1e-5f);
  EXPECT_EQ(shape(0), narrow);

  auto& morph = *asset->MorphComponents[0];
  const auto tooShort = std::make_shared<MorphChannel>();
  tooShort->Targets = {{std::make_shared<std::vector<Vec3>>(3)}};
  morph.AddMorphChannel(tooShort);
  EXPECT_EQ(morph.MorphChannels.Size(), 1u);
}

TEST(Overrides, CountForTheirRenderersAlone) {
  Engine engine;
  const auto asset = sample::Import(sample::Squares({"silk", "lace"}));
  asset->Owner().SetActive(true);
  auto& setter = asset->Owner().Add<MaterialPropertyBlockSetter>();
  EXPECT_EQ(setter.GetTextureTilingAndOffset(), (Vec4{1, 1, 0, 0}));
  setter.MaterialName = "lace";
  setter.UpdateRendererList();
  ASSERT_THAT(setter.Renderers, SizeIs(1));

  const auto texture = Texture::Of(Picture(1, 1)), gone = Texture::Of(Picture(1, 1));
  gone->Destroy();
  setter.TextureOverrides = {{"_MainTex", texture}, {"_Alpha", gone}};
  setter.UpdateMaterialPropertyBlock();
  const auto& shown = setter.Renderers[0]->Overrides;
  EXPECT_FALSE(shown.Find("_MainTex"));
  setter.Apply();
  EXPECT_TRUE(shown.Find("_MainTex") && !shown.Find("_Alpha"));
  setter.SetTextureTilingAndOffset({2, 2, 0, 0});
  setter.SetTextureTilingAndOffset({3, 3, 0, 0});
  EXPECT_THAT(setter.VectorOverrides, SizeIs(1));
  setter.Reset();
  EXPECT_FALSE(shown.Find("_MainTex"));
}
