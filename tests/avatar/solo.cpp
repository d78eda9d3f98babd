#include "avatar/EquipableAssetController.h"
#include "avatar/design/FabricDesignerComponent.h"
#include "avatar/design/LayerRendererComponent.h"
#include "avatar/design/SceneLighting.h"
#include "avatar/solo/AnimationSets.h"
#include "tests/RunUntil.h"
#include "tests/avatar/Wardrobe.h"

using namespace Tovani::CharacterSystem;
using namespace Tovani::Ozu;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

struct Alone : Wardrobe {
  Character& girl = Character::Instantiate("Ann");

  static Character::Loader Loaded(const std::string& file) {
    const auto loader = std::make_shared<OzuLoader>(file);
    EXPECT_TRUE(loader->Load()) << file;
    return loader;
  }
  Character::Loader Movement(int id, const char* bone) {
    MakeMovement(id, Category::PoseId, bone);
    return Loaded(AssetOzuManager::GetAnimationPath(id));
  }
};

TEST_F(Alone, SheLoadsAndDressesHerself) {
  const auto heels = Loaded(MakeCloth(51, Category::ShoesId, 5, R"(<sip heel="0.05"/>)")->Item()->OzuFileName());
  const auto tone = std::make_shared<OzuLoader>("skin_color", MapIgnoringCase<float>{{"r", 0.5f}});
  girl.Apply(heels);
  EXPECT_EQ(girl.FaceBounds().Size(), Vec3());
  EXPECT_FALSE(girl.CharacterLoaded() || heels->OzuComponent->Owner().IsActive()) << "too early";
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  const auto& body = *girl.Get<CharacterComponent>()->Body();
  EXPECT_NEAR(girl.FaceBounds().Size().x, 2 * 0.93f, 1e-3f) << "a little smaller than it was made";
  EXPECT_GT(girl.FullBodyBounds().Size().x, girl.FaceBounds().Size().x);
  const auto skin = [&] { return body.Materials.at(0)->GetColor("_Color").r; };
  for (const auto& one : {heels, tone}) girl.Apply(one);
  EXPECT_FLOAT_EQ(body.Owner().LocalPosition().y, 0.05f);
  EXPECT_EQ(skin(), 0.5f);
  girl.RemoveAllItems();
  EXPECT_THAT(girl.Worn(), IsEmpty());
  EXPECT_EQ(body.Owner().LocalPosition().y, 0);
  EXPECT_EQ(skin(), 1);
}

TEST_F(Alone, HerSkinIsHiddenByWhatSheWears) {
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  Mesh& skin = *girl.Owner().FindChild("part of body")->Get<MeshFilter>()->SharedMesh;
  skin.SetUvs(1, std::vector<Vec2>(4, {1, 0}));
  const auto dress = Loaded(MakeCloth(11, Category::DressesId, 1)->Item()->OzuFileName());
  dress->OzuComponent->Covers.set(1);
  girl.Apply(dress);
  EXPECT_THAT(skin.Triangles(0), IsEmpty());
  girl.UnApply(dress);
  EXPECT_THAT(skin.Triangles(0), SizeIs(6));
}

TEST_F(Alone, AShapeTakesThePicturesOfAnotherPackage) {
  const auto red = MakeCloth(200, Category::DressesId, 1), dark = MakeCloth(20, Category::DressesId, 1);
  OzuLoader shape(red->Item()->OzuFileName()), pictures(dark->Item()->OzuFileName()), same("copy");
  shape.Bundle.DefaultTextures = pictures.Bundle.CanLoadKrus = false;
  ASSERT_TRUE(shape.Preload() && pictures.Preload());
  shape.ImportDecompressedTextures(pictures);
  same.CloneFrom(shape);
  for (OzuLoader* one : {&shape, &same}) {
    ASSERT_TRUE(one->Load());
    EXPECT_EQ(one->OzuComponent->Materials.at(0)->GetTexture("_MainTex")->ToPicture().At(0, 0)[0], 20);
  }
  EXPECT_NE(shape.OzuComponent, same.OzuComponent);
}

TEST_F(Alone, MakeUpStaysWhenACopyOfItComesOff) {
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  const auto lips = Loaded(MakeLipstick(40)->Item()->OzuFileName()), copy = std::make_shared<OzuLoader>("copy");
  copy->CloneFrom(*lips);
  for (const auto& one : {lips, copy}) girl.Apply(one);
  girl.UnApply(copy);
  EXPECT_TRUE(IsLive(girl.Owner().FindChild("part of head_Material")->Get<MaterialComponent>()->ClonedTexture));
}

TEST_F(Alone, HerFaceGoesBackToHowItWasMade) {
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  const auto figure = girl.Get<CharacterComponent>();
  Object& tongue = *girl.Owner().FindChild("Dummy_tougue1");
  const Vec3 place = tongue.LocalPosition();
  tongue.SetLocalPosition({0, 1});
  figure->ResetLocalTransform();
  EXPECT_EQ(tongue.LocalPosition(), place);

  girl.Apply(Loaded(MakeLipstick(40)->Item()->OzuFileName()));
  const auto face = girl.Owner().FindChild("part of head_Material")->Get<MaterialComponent>();
  const auto painted = face->ClonedTexture;
  figure->ClearTattooTemporaries();
  EXPECT_FALSE(IsLive(painted));
  face->RenderMaterial();
  EXPECT_TRUE(IsLive(face->ClonedTexture));
}

TEST_F(Alone, SheWaitsInOneMovementAfterTheOther) {
  const AnimationSetPlayer::Ozus ozus{{1, Movement(1, "Dummy_tougue1")}, {2, Movement(2, "Bip01 L Clavicle")}, {3, Movement(3, "Bip01")}};
  AnimationSetSequence sequence("[[[1.0, 2.0]], [[1.0, 3.0]]]");
  EXPECT_THAT(sequence.GetAllAnimationIds(), ElementsAre(1, 2, 3));
  EXPECT_THROW(AnimationSetSequence("[[[1, 2]]]"), std::invalid_argument);
  AnimationSetPlayer player(&girl, std::move(sequence), ozus);
  player.Play();
  girl.StartRoutine(girl.LoadRoutine(Character::CharacterSex::Female));
  ASSERT_FALSE(girl.CharacterLoaded()) << "other things go on";
  ASSERT_TRUE(RunUntil(engine, [&] { return girl.CharacterLoaded(); }));
  for (const int body : {2, 3, 2}) {
    EXPECT_EQ(player.Current().BodyAnimationId, body);
    for (int i = 0; i < 6; ++i) engine.Step(0.2f);
  }
  player.Stop();
  for (int i = 0; i < 6; ++i) engine.Step(0.2f);
  EXPECT_EQ(player.Current().BodyAnimationId, 3);
}

TEST_F(Alone, SheRepeatsAMovementOrGoesBackToWaiting) {
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  Pack("Avatar/waves.ozu", {{"a.kru", Wardrobe::Movement("Bip01 L Clavicle")}, {"b.kru", Wardrobe::Movement("Bip01 L Clavicle")}});
  const auto waves = Loaded("Avatar/waves.ozu");
  girl.idle = Movement(2, "Bip01 L Clavicle");
  const auto playing = [&] { return girl.StateOf(AnimLayers::LeftArm)->Name(); };
  const auto wait = [&] {
    for (int i = 0; i < 6; ++i) engine.Step(0.2f);
  };
  EXPECT_EQ(girl.ApplyAnimation(waves, AnimLayers::All, Character::LoopAnimationcallback), 1);
  const std::string first = playing();
  wait();
  EXPECT_LT(girl.StateOf(AnimLayers::LeftArm)->Time, 0.5f) << "once more";
  EXPECT_EQ(girl.ApplyAnimation(waves, AnimLayers::All, {}, 2), 0) << "there are two";
  girl.ApplyAnimation(waves, AnimLayers::All, [&](AnimationState& state) { girl.ReturnIdleCallback(state); }, 1);
  EXPECT_NE(playing(), first);
  const std::string second = playing();
  for (int i = 0; i < 2; ++i) {
    wait();
    EXPECT_TRUE(playing() != first && playing() != second);
  }
}

TEST_F(Alone, HerTongueFollowsHerMouth) {
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  Object& tongue = *girl.Owner().FindChild("Dummy_tougue1");
  const float made = tongue.LocalPosition().z;
  struct Case {
    float up, z;
  };
  for (const Case one : {Case{0, 0.012f}, {50, 0}, {100, 0.0025f}}) {
    girl.Get<CharacterComponent>()->ApplyFaceShape({{"mouth_up", one.up}});
    engine.Step(0.1f);
    EXPECT_NEAR(tongue.LocalPosition().z - made, one.z, 1e-5f) << one.up;
  }
}

// Of eyeballs that stay where they are. Others turn with their bones.
TEST_F(Alone, HerPupilsGoWhereSheLooks) {
  sample::Kru head;
  head.CreateVersionBlock("kru_2");
  const auto root = head.CreateTransformResource("RootTransform"), bones = head.CreateTransformResource("dummy_head");
  bones->ChildResources = {head.CreateTransformResource("Dummy_Leye"), head.CreateTransformResource("Dummy_Reye")};
  root->ChildResources = {bones, sample::MakeSquare(head, "girl_head.0", "eye_color_L")};
  head.CreateHierarchyBlock(*root);
  Pack("Avatar/UniversalHead_new.ozu", {{"head.kru", sample::Written(head)}, Colour(204)});
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  Object& eye = *girl.Owner().FindChild("Dummy_Leye");
  const auto material = girl.Owner().FindChild("girl_head.0")->Get<MaterialComponent>()->Material;
  const auto shownAt = [&](const char* picture, Vec3 angles) {
    eye.SetLocalAngles(angles);
    engine.Step(0.1f);
    return material->GetPlacedTexture(picture).offset;
  };
  const Vec2 left = shownAt("_MainTex", {0, 350, 0}), up = shownAt("_PupilTex", {20, 0, 0});
  EXPECT_NEAR(left.x, -0.0523f, 1e-3f);
  EXPECT_NEAR(up.y, -0.1047f, 1e-3f);
  EXPECT_NEAR(shownAt("_ContactLensTex", {}).x, -0.5f, 1e-4f);
  girl.UpdateEyesAnimation = false;
  EXPECT_NEAR(shownAt("_MainTex", {0, 30, 0}).x, 0, 1e-4f);
}

namespace {

struct Thing : IEquipableAsset {
  std::vector<int> on, clears;

  Thing(int id, std::vector<int> on, std::vector<int> clears) : on(std::move(on)), clears(std::move(clears)) {
    AssetType = "ozu", AppLibrary3DAssetId = id;
  }
  const std::vector<int>& GetConflictLayerIds() const override { return on; }
  std::vector<int> GetConflictedLayerIds() const override { return clears; }
};

std::vector<int> Ids(const EquipableAssetController::Assets& assets) {
  std::vector<int> ids;
  for (const auto& asset : assets) ids.push_back(asset->AppLibrary3DAssetId);
  return ids;
}

}  // namespace

TEST(EquipableAssets, DisplaceEachOtherAndDefaultsComeBack) {
  const auto slip = std::make_shared<Thing>(1, std::vector{1, 2}, std::vector{1, 2});
  const auto top = std::make_shared<Thing>(2, std::vector{1}, std::vector{1});
  const auto shoes = std::make_shared<Thing>(3, std::vector{5}, std::vector{5});
  EquipableAssetController controller;
  controller.PrimaryDefaultAssets = {slip};
  EXPECT_THAT(Ids(controller.AddAssets({shoes}).AssetsToEquip), ElementsAre(3, 1));
  const auto changes = controller.AddAssets({top, nullptr});
  EXPECT_THAT(Ids(changes.AssetsToEquip), ElementsAre(2));
  EXPECT_THAT(Ids(changes.AssetsNoChange), ElementsAre(3));
  EXPECT_THAT(Ids(changes.AssetsToRemove), ElementsAre(1));
  controller.RemoveAssets({top});
  EXPECT_THAT(Ids(controller.EquippedAssets()), ElementsAre(3, 1));
  EXPECT_EQ(controller.GetAssetAtLayer(2), slip);
  EXPECT_EQ(controller.GetAssetAtLayer("2"), nullptr);
  using Layers = std::vector<EquipableAssetController::Layer>;
  EXPECT_TRUE(controller.IsLayerUsed(Layers{1, 5}) && controller.IsLayerAvailable(Layers{3, "5"}));
  EXPECT_FALSE(controller.IsLayerUsed(Layers{1, 3}) || controller.IsLayerUsed(Layers{1, 1}) || controller.IsLayerAvailable(Layers{1, 3}));
  EXPECT_THAT(Ids(controller.LastRemoveAssets), ElementsAre(2));
  controller.ResetEquippedAssets({slip, top});
  EXPECT_THAT(Ids(controller.EquippedAssets()), ElementsAre(1, 2));

  EquipableAssetController byTable({{5, 1}});
  byTable.AddAssets({top, shoes});
  EXPECT_THAT(Ids(byTable.EquippedAssets()), ElementsAre(3));

  const auto ribbon = std::make_shared<Thing>(4, std::vector<int>(), std::vector<int>());
  for (int i = 0; i < 2; ++i) byTable.AddAssets({ribbon, ribbon});
  EXPECT_THAT(Ids(byTable.EquippedAssets()), ElementsAre(3, 4)) << "it takes no layer";
  EXPECT_THAT(Ids(byTable.RemoveAssets({ribbon}).AssetsToRemove), ElementsAre(4));
}

TEST_F(Alone, FabricsAreDesignedOnHer) {
  const auto sleeve = sample::Import(*sample::Read(sample::Package()));
  const auto& part = sleeve->SkinnedMeshRenderers.at(0);
  const auto lining = std::make_shared<Material>(Shader::Find("Diffuse"));
  part->SharedMaterials.push_back(lining);
  const auto silk = sleeve->Materials.at(0);
  const auto own = silk->GetTexture("_MainTex");
  const auto showsAnother = [&] { return part->Overrides.Find("_MainTex") != nullptr; };
  part->Overrides.SetTexture("_MainTex", own);  // as of all that she wears
  auto& designer = sleeve->Owner().Add<FabricDesignerComponent>();
  designer.SetToColorDesignerEditMaterial();
  designer.Preview->SetColor("_Color", {0, 1, 1, 1});
  designer.ExitEditModeOriginal();
  EXPECT_EQ(silk->GetTexture("_MainTex"), own);
  EXPECT_THAT(part->SharedMaterials, ElementsAre(silk, lining));
  EXPECT_TRUE(showsAnother());
  designer.SetToLayerDesignerEditMaterial();
  designer.Layer.Texture = Texture::Of(sample::Plain(4, 4, {10, 20, 30, 255}));
  designer.ShowLayer();
  EXPECT_FALSE(showsAnother());
  EXPECT_EQ(part->SharedMaterials.at(0)->GetTexture("_MainTex")->ToPicture().At(9, 9)[1], 20);
  EXPECT_EQ(silk->GetTexture("_MainTex"), own) << "not yet";
  designer.FinalizeDesign();
  designer.ExitEditModeAndFinalize();
  EXPECT_FALSE(showsAnother());
  EXPECT_EQ(silk->GetTexture("_MainTex")->ToPicture().At(9, 9)[1], 20);

  auto& layers = sleeve->SkinnedMeshRenderers.at(0)->Owner().Add<LayerRendererComponent>();
  layers.Layers.push_back({Texture::Of(sample::Plain(4, 4, {40, 50, 60, 255}))});
  layers.GrabBaseTexture();
  layers.AssignTextureToMaterial();
  EXPECT_EQ(silk->GetTexture("_MainTex")->ToPicture().At(9, 9)[1], 50);
}

TEST_F(Alone, HerSurroundingsCanBeLitAnew) {
  auto& lamp = girl.Owner().Add<Light>();
  auto& dimmer = girl.Owner().Add<IntensityMultiplier>();
  dimmer.LightGroup = &girl.Owner();
  dimmer.Multiplier = 0.5f;
  girl.Owner().Add<LightHarnessTweaker>().SpotIntensity = 4;
  girl.Get<LightHarnessTweaker>()->Validate();
  engine.Step(0.1f);
  dimmer.SetMultiplier();
  EXPECT_EQ(lamp.Intensity, 2);

  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  auto& switcher = girl.Owner().Add<PipelineSwitcher>();
  switcher.AvatarRoot = &girl.Owner();
  switcher.PipelineShaders[2][std::size_t(OZUMaterialType::OZU_FaceMaterial)] = Shader::Find("Pellida/Surface/Face");
  switcher.UpdatePipeline(PipelineSwitcher::PipelineType::Custom);
  EXPECT_EQ(OzuAssetImporter::DefaultAlphaCutOffB, 0);
  EXPECT_EQ(girl.Owner().FindChild("part of head_Material")->Get<MaterialComponent>()->Material->Shader->name, "Pellida/Surface/Face");
  switcher.UpdatePipeline(PipelineSwitcher::PipelineType::None);
  EXPECT_EQ(girl.Owner().FindChild("part of eye_color_L")->Get<MaterialComponent>()->Material->Shader->name, "Pellida/Surface/Eye Masked");
  OzuLoader::DefaultSkinShader = "";
  OzuLoader::InitDefaultShadersLit();
  EXPECT_EQ(OzuLoader::DefaultSkinShader, "Pellida/Surface/Skin");
}
