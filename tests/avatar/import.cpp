#include <gmock/gmock.h>

#include "avatar/components/MaterialComponent.h"
#include "avatar/components/MorphComponent.h"
#include "avatar/components/SkinBindComponent.h"
#include "engine/data/AnimationClip.h"
#include "tests/avatar/SampleBundle.h"

using namespace Tovani::Ozu;
using testing::ElementsAre;
using testing::SizeIs;
using testing::UnorderedElementsAre;

namespace {

std::vector<std::string> NamesOf(const auto& clips) {
  std::vector<std::string> names;
  for (const auto& [layer, clip] : clips) names.push_back(ToText(layer));
  return names;
}

}  // namespace

TEST(Import, MakesAnAssetThatCanBeWorn) {
  Engine engine;
  const auto bundle = sample::Read(sample::Package());
  const auto asset = sample::Import(*bundle);
  ASSERT_TRUE(asset);
  EXPECT_FALSE(asset->Owner().IsActive());
  EXPECT_EQ(asset->ParentNode, "Bip01 L UpperArm");
  EXPECT_EQ((*asset->Bones.Find("bip01 l forearm"))->Position(), Vec3(0, 4, 0));
  EXPECT_EQ(asset->CheckSkinBind(), 0);

  ASSERT_THAT(asset->SkinnedMeshRenderers, SizeIs(1));
  const auto& sleeve = *asset->SkinnedMeshRenderers[0];
  (*asset->Bones.Find("Bip01 L Forearm"))->SetLocalPosition({1, 4, 0});
  EXPECT_EQ(sleeve.ShownMesh()->Vertices().back(), sleeve.SharedMesh->Vertices().back() + Vec3(1, 0, 0));
  const auto cloth = sleeve.SharedMaterials.at(0);
  EXPECT_EQ(cloth->GetTexture("_MainTex")->Name, "linen");
  EXPECT_EQ(cloth->GetPlacedTexture("_MainTex").scale, Vec2(2, 2));
  EXPECT_EQ(asset->MorphComponents.at(0)->MorphChannels.Find("Width")->get()->TargetCount(), 2);
  EXPECT_EQ(*asset->MorphChannelParameters.Find("width"), 50);
}

TEST(Import, LeavesNothingBehindOfAnAssetThatWasNeverShown) {
  Engine engine;
  const auto bundle = sample::Read(sample::Package());
  std::size_t objects = engine.Scene().Children().size();
  const auto asset = sample::Import(*bundle);
  const std::weak_ptr<Mesh> mesh = asset->SkinnedMeshRenderers.at(0)->SharedMesh;
  const auto texture = asset->Textures.at(0);
  const auto material = asset->Materials.at(0);
  asset->Owner().DestroyLater();
  engine.Step(0.1f);
  EXPECT_EQ(engine.Scene().Children().size(), objects);
  EXPECT_TRUE(mesh.expired());
  EXPECT_FALSE(texture->IsLive() || material->IsLive());
}

TEST(Import, ACopyIsAWholeThingOfItsOwn) {
  Engine engine;
  const auto asset = sample::Import(*sample::Read(sample::Package()));
  const auto copy = asset->Owner().CopyTo(engine.Scene()).Get<OzuRootComponent>();
  ASSERT_EQ(copy->Bones.Size(), asset->Bones.Size());
  EXPECT_EQ(copy->CheckSkinBind(), 0);
  const auto &sleeve = *copy->SkinnedMeshRenderers.at(0), &original = *asset->SkinnedMeshRenderers.at(0);
  (*copy->Bones.Find("Bip01 L Forearm"))->SetLocalPosition({1, 4, 0});
  EXPECT_EQ(sleeve.ShownMesh()->Vertices().back(), original.ShownMesh()->Vertices().back() + Vec3(1, 0, 0));

  asset->ApplyMorph({{"Width", 0}});
  const auto narrow = original.SharedMesh->Vertices();
  copy->ApplyMorph({{"Width", 100}});
  EXPECT_EQ(original.SharedMesh->Vertices(), narrow);
  EXPECT_GT(sleeve.SharedMesh->Vertices()[0].x, narrow[0].x);
  asset->ApplyMorph({});
  EXPECT_EQ(original.SharedMesh->Vertices(), narrow) << "each keeps its own measures";

  const auto texture = copy->Textures.at(0);
  for (const auto& [one, isSeen] : {std::pair(asset, true), {copy, false}}) {
    one->Owner().Destroy();
    engine.Step(0);
    EXPECT_EQ(texture->IsLive(), isSeen) << "the last one frees it";
  }
}

TEST(Import, GivesNothingToWearForMovementsAlone) {
  Engine engine;
  OzuBundle bundle("wave");
  sample::AddKru(bundle, sample::Movement());
  EXPECT_FALSE(sample::Import(bundle));
  EXPECT_TRUE(engine.Scene().Children().empty());
}

// Files can place one thing below several parents.
TEST(Import, VisitsSharedPartsOnce) {
  Engine engine;
  OzuBundle bundle("shared");
  sample::Kru kru;
  kru.CreateVersionBlock("kru_2");
  const auto root = kru.CreateTransformResource("root");
  const auto left = kru.CreateTransformResource("left"), right = kru.CreateTransformResource("right");
  left->ChildResources = right->ChildResources = {sample::MakeSquare(kru, "shared", "cloth")};
  root->ChildResources = {left, right};
  kru.CreateHierarchyBlock(*root);
  sample::AddKru(bundle, sample::Written(kru));
  const auto asset = sample::Import(bundle);
  EXPECT_THAT(asset->VisualObjects, SizeIs(1));
  EXPECT_FALSE(asset->VisualObjects[0]->ActiveSelf());
  EXPECT_THAT(asset->MeshFilters, SizeIs(1));
}

// Damaged packages can nest deeper than the game can walk.
TEST(Import, LeavesOutWhatLiesTooDeep) {
  Engine engine;
  OzuBundle bundle("well");
  sample::Kru kru;
  kru.CreateVersionBlock("kru_2");
  const auto root = kru.CreateTransformResource("step");
  for (auto above = root; kru.nextBlockID < 60'000;) {
    const auto below = kru.CreateTransformResource("step");
    above->ChildResources = {below};
    above = below;
  }
  kru.CreateHierarchyBlock(*root);
  sample::AddKru(bundle, sample::Written(kru));
  EXPECT_TRUE(sample::Import(bundle));
}

TEST(Import, TakesNoMoreRoomThanAnAssetNeeds) {
  Engine engine;
  OzuBundle bundle("crowd");
  sample::Kru kru;
  kru.CreateVersionBlock("kru_2");
  const auto root = kru.CreateTransformResource("root");
  const auto mesh = kru.CreateMeshBlock("one for all");
  mesh->vertexArray.resize(60'000), mesh->normalArray.resize(60'000);
  for (int i = 0; i < 20; ++i) {
    root->ChildResources.push_back(kru.CreateVisualObject("one of many"));
    root->ChildResources.back()->ChildResources = {mesh};
  }
  kru.CreateHierarchyBlock(*root);
  sample::AddKru(bundle, sample::Written(kru));
  EXPECT_THAT(sample::Import(bundle)->MeshFilters, SizeIs(16));
}

TEST(Import, TellsMaterialsByTheirNames) {
  Engine engine;
  struct Case {
    std::string name;
    OZUMaterialType type;
    int layer;
  };
  const Case cases[] = {
      {"Hair_Long", OZUMaterialType::OZU_HairMaterial, 0},         {"chair", OZUMaterialType::OZU_DefaultMaterial, 0},
      {"skirt_layer_12", OZUMaterialType::OZU_DefaultMaterial, 12}, {"top_layer5", OZUMaterialType::OZU_DefaultMaterial, 5},
      {"top_layerX", OZUMaterialType::OZU_DefaultMaterial, 0},      {"head_material", OZUMaterialType::OZU_FaceMaterial, 0},
      {"eye_color_L", OZUMaterialType::OZU_EyeMaterial, 0},         {"body", OZUMaterialType::OZU_SkinMaterial, 0},
  };
  std::vector<std::string> names;
  for (const Case& one : cases) names.push_back(one.name);
  const auto asset = sample::Import(sample::Squares(names));
  for (const Case& one : cases) {
    const auto part = asset->Owner().FindChild("part of " + one.name)->Get<MaterialComponent>();
    EXPECT_EQ(part->OzuMaterialType, one.type) << one.name;
    EXPECT_EQ(part->RenderQueue, one.layer) << one.name;
  }
}

TEST(Import, TakesOtherShadersOnce) {
  Engine engine;
  const auto shaderOf = [](const ImportOptions& options) {
    return sample::Import(sample::Squares({"hat"}), options)->Materials.at(0)->Shader->name;
  };
  ImportOptions options;
  options.ReplacementShaders = {{TextureFormat::RGB24, "Diffuse"}};
  EXPECT_EQ(shaderOf(options), "Diffuse");
  options.ReplacementShaders = {{TextureFormat::RGBA32, "Diffuse"}};
  EXPECT_EQ(shaderOf(options), shaderOf({})) << "none for what can't be seen through";
}

TEST(Import, SharesMaterialsOfOneNameAndShowsTheOnlyTexture) {
  Engine engine;
  OzuBundle bundle = sample::Squares({"Silk", "silk"});
  sample::AddTexture(bundle, "shine", sample::Plain(4, 4, {9, 9, 9, 255}));
  const auto asset = sample::Import(bundle);
  ASSERT_THAT(asset->Materials, SizeIs(1));
  EXPECT_EQ(asset->Materials[0]->GetTexture("_MainTex")->Name, "shine");
  EXPECT_EQ(asset->MeshRenderers[0]->SharedMaterials, asset->MeshRenderers[1]->SharedMaterials);
}

TEST(Import, TakesReliefFromAPictureBesideTheSkin) {
  Engine engine;
  OzuBundle bundle = sample::Squares({"body"});
  sample::AddTexture(bundle, "skin", sample::Plain(4, 4, {204, 204, 204, 255}));
  sample::AddTexture(bundle, "body_NM", sample::Plain(4, 4, {90, 90, 90, 200}));
  const Picture lean = sample::Import(bundle)->Materials.at(0)->GetTexture("_BumpMap")->ToPicture();
  EXPECT_NEAR(lean.At(0, 0)[1], 90, 4);
  EXPECT_NEAR(lean.At(0, 0)[3], 200, 4);
}

// Clips

namespace {

// An avatar whose skeleton has one bone for each part, and a movement of all of them.
struct Dancer {
  Engine engine;
  Object& girl = engine.Scene().AddChild("girl");
  OzuRootComponent& body = girl.AddChild("Body").Add<OzuRootComponent>();
  AnimationClipBuilder::TrackSet tracks;

  Dancer() {
    Object &hips = Add(body.Owner(), "Bip01"), &spine = Add(hips, "Bip01 Spine");
    for (const char* name : {"Bip01 L Clavicle", "Bip01 R Clavicle", "dummy_head"}) Add(spine, name);
    Add(hips, "Bip01 L Thigh");
    Add(*spine.FindChild("dummy_head"), "UpperTooth");
    Add(*spine.FindChild("Bip01 L Clavicle"), "Bip01 L ForeTwist");
    for (const char* name : {"Bip01", "Bip01 Spine", "Bip01 L Clavicle", "Bip01 R Clavicle", "Bip01 L Thigh", "tooth_up", "dummy_head",
                             "Bip01 L ForeTwist"})
      Move(name);
  }
  Object& Add(Object& parent, const char* name) {
    Object& bone = parent.AddChild(name);
    body.AddBone(bone);
    return bone;
  }
  void Move(const char* name) { tracks.Add(name, {{"pos_x", Curve::Linear()}, {"uOffset", Curve::Linear()}}); }
  AnimationClipMap Clips(const WantedClips& wanted) const {
    return AnimationClipBuilder(nullptr, &const_cast<OzuRootComponent&>(body), nullptr).CreateAnimationClip(tracks, girl, "a:b", wanted);
  }
};

}  // namespace

TEST(Clips, AreCutByThePartsOfTheAvatar) {
  const Dancer dancer;
  const auto clips = dancer.Clips({});
  EXPECT_THAT(NamesOf(clips), ElementsAre("Head", "UpperBody", "LeftArm", "RightArm", "LowerBody"));
  EXPECT_EQ(clips.at(AnimLayers::Head)->Name, "a:b:Head");
  EXPECT_EQ(clips.at(AnimLayers::Head)->Tracks().at(0).path, "Body/Bip01/Bip01 Spine/dummy_head/UpperTooth");
  EXPECT_THAT(clips.at(AnimLayers::LowerBody)->Tracks(), SizeIs(2));
  EXPECT_THAT(clips.at(AnimLayers::LeftArm)->Tracks(), SizeIs(1)) << "without the twist bone";
  EXPECT_THAT(dancer.Clips({.LegacyAnimation = true}).at(AnimLayers::LeftArm)->Tracks(), SizeIs(2));
  EXPECT_THAT(NamesOf(dancer.Clips({.AnimationLayers = AnimLayers::ExceptHead})), testing::Not(testing::Contains("Head")));
  const auto whole = dancer.Clips({.CombineLayers = true});
  ASSERT_THAT(NamesOf(whole), ElementsAre("All"));
  EXPECT_THAT(whole.begin()->second->Tracks(), SizeIs(6));
}

// Clips of a product are made for two roots in turn; each takes only what stands below it.
TEST(Clips, AreLeftOutWhenATrackMovesSomethingElse) {
  Dancer dancer;
  dancer.body.Bones.Set("Bip01 Spine", &dancer.engine.Scene().AddChild("elsewhere"));
  EXPECT_THAT(NamesOf(dancer.Clips({})), ElementsAre("Head", "LeftArm", "RightArm", "LowerBody"));
}
