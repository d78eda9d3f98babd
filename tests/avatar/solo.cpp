#include "avatar/EquipableAssetController.h"
#include "avatar/design/FabricDesignerComponent.h"
#include "avatar/design/LayerRendererComponent.h"
#include "avatar/design/SceneLighting.h"
#include "avatar/solo/AnimationSets.h"
#include "tests/avatar/Wardrobe.h"

using namespace Tovani::CharacterSystem;
using namespace Tovani::Ozu;
using testing::ElementsAre;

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
  EXPECT_FALSE(girl.CharacterLoaded() || heels->OzuComponent->Owner().IsActive()) << "too early";
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  const auto& body = *girl.Get<CharacterComponent>()->Body();
  const auto skin = [&] { return body.Materials.at(0)->GetColor("_Color").r; };
  for (const auto& one : {heels, tone}) girl.Apply(one);
  EXPECT_FLOAT_EQ(body.Owner().LocalPosition().y, 0.05f);
  EXPECT_EQ(skin(), 0.5f);
  for (const auto& one : {heels, tone}) girl.UnApply(one);
  EXPECT_EQ(body.Owner().LocalPosition().y, 0);
  EXPECT_EQ(skin(), 1);
}

TEST_F(Alone, SheWaitsInOneMovementAfterTheOther) {
  ASSERT_TRUE(girl.Load(Character::CharacterSex::Female));
  const AnimationSetPlayer::Ozus ozus{{1, Movement(1, "Dummy_tougue1")}, {2, Movement(2, "Bip01 L Clavicle")}, {3, Movement(3, "Bip01")}};
  AnimationSetSequence sequence("[[[1.0, 2.0]], [[1.0, 3.0]]]");
  EXPECT_THAT(sequence.GetAllAnimationIds(), ElementsAre(1, 2, 3));
  EXPECT_THROW(AnimationSetSequence("[[[1, 2]]]"), std::invalid_argument);
  AnimationSetPlayer player(&girl, std::move(sequence), ozus);
  player.Play();
  for (const int body : {2, 3, 2}) {
    EXPECT_EQ(player.Current().BodyAnimationId, body);
    for (int i = 0; i < 6; ++i) engine.Step(0.2f);
  }
  player.Stop();
  for (int i = 0; i < 6; ++i) engine.Step(0.2f);
  EXPECT_EQ(player.Current().BodyAnimationId, 3);
}

namespace {

struct Thing : IEquipableAsset {
  std::vector<int> on, clears;

  Thing(int id, std::vector<int> on, std::vector<int> clears) : on(std::move(on)), clears(std::move(clears)) { AssetType = "ozu", AppLibrary3DAssetId = id; }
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
  const auto slip = std::make_shared<Thing>(1, std::vector{1, 2}, std::vector{1, 2}), top = std::make_shared<Thing>(2, std::vector{1}, std::vector{1});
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
  controller.ResetEquippedAssets({slip, top});
  EXPECT_THAT(Ids(controller.EquippedAssets()), ElementsAre(1, 2));

  EquipableAssetController byTable({{5, 1}});
  byTable.AddAssets({top, shoes});
  EXPECT_THAT(Ids(byTable.EquippedAssets()), ElementsAre(3));
}

TEST_F(Alone, FabricsAreDesignedOnHer) {
  const auto sleeve = sample::Import(*sample::Read(sample::Package()));
  const auto silk = sleeve->Materials.at(0);
  const auto own = silk->GetTexture("_MainTex");
  auto& designer = sleeve->Owner().Add<FabricDesignerComponent>();
  designer.SetToColorDesignerEditMaterial();
  designer.Preview->SetColor("_Color", {0, 1, 1, 1});
  designer.ExitEditModeOriginal();
  EXPECT_EQ(silk->GetTexture("_MainTex"), own);
  designer.SetToLayerDesignerEditMaterial();
  designer.Layer.Texture = Texture::Of(sample::Plain(4, 4, {10, 20, 30, 255}));
  designer.FinalizeDesign();
  designer.ExitEditModeAndFinalize();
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
  EXPECT_EQ(girl.Owner().FindChild("part of head_Material")->Get<MaterialComponent>()->Material->Shader->name, "Pellida/Surface/Face");
}
