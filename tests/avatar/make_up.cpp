#include <gtest/gtest.h>

#include "avatar/components/MaterialComponent.h"
#include "avatar/components/TattooRendererComponent.h"
#include "tests/avatar/SampleBundle.h"

using namespace Tovani::Ozu;

namespace {

// An asset with grey skin, and somebody who can paint it.
struct Salon {
  Engine engine;
  Ref<OzuRootComponent> girl;

  explicit Salon(const std::vector<std::string>& materials) {
    Object& renderer = engine.Scene().AddChild("renderer");
    renderer.SetTag(std::string(TattooRendererComponent::Tag));
    renderer.Add<TattooRendererComponent>();
    OzuBundle bundle = sample::Squares(materials);
    sample::AddTexture(bundle, "skin", sample::Plain(8, 4, {204, 204, 204, 255}));
    girl = sample::Import(bundle);
    girl->SetRenderQuality(false, ShaderBinaryBlend::Quality::R64, ShaderBinaryBlend::Colorbits::RGB565, TextureFormat::RGB565);
  }
  MaterialComponent& Part(const std::string& material) { return *girl->Owner().FindChild("part of " + material)->Get<MaterialComponent>(); }
  std::array<int, 3> Pixel(const std::string& material, int x, int y) {
    const Picture shown = Part(material).Material->GetTexture("_MainTex")->ToPicture();
    const auto* pixel = shown.At(x, y);
    return {pixel[0], pixel[1], pixel[2]};
  }
};

// Red paint with a clear rim on the lower left quarter.
std::shared_ptr<MaterialCustomizer> Lipstick(std::string assetId = "lips", std::string material = "head_Material") {
  Picture red = sample::Plain(16, 16, {255, 0, 0, 255});
  for (int i = 0; i < 16; ++i)
    for (auto* pixel : {red.At(i, 0), red.At(i, 15), red.At(0, i), red.At(15, i)}) pixel[3] = 0;
  OzuBundle bundle("lips");
  sample::AddTexture(bundle, "red", red);
  auto lips = std::make_shared<MaterialCustomizer>();
  lips->AssetId = std::move(assetId);
  lips->DecompressedTextures = bundle.DecompressedTextures;
  MaterialCustomItem layer{"BlendLayer", std::move(material), "Texture", "", "filename", "red"};
  layer.uvTiling = {2, 2};
  lips->AddItem(std::make_shared<MaterialCustomItem>(layer));
  return lips;
}

void ExpectNear(std::array<int, 3> pixel, std::array<int, 3> expected) {
  for (std::size_t i = 0; i < 3; ++i) EXPECT_NEAR(pixel[i], expected[i], 4);
}

}  // namespace

TEST(MakeUp, LiesOnTheSkinAndComesOffWithoutATrace) {
  Salon salon({"head_Material"});
  auto& face = salon.Part("head_Material");
  const auto skin = std::make_shared<MaterialCustomizer>(), lips = Lipstick(), more = Lipstick("more");
  skin->AddSkinColor(1.2f, 0.5f, 0.25f, 1);  // grey times more than white: only the product is cut
  for (const auto& one : {skin, lips, more}) salon.girl->ApplyMaterialCustomizers(one, false);
  salon.girl->RenderMaterials(CosmeticPart::None);
  EXPECT_EQ(face.ClonedTexture->Width(), 128);
  ExpectNear(salon.Pixel("head_Material", 32, 16), {255, 0, 0});
  ExpectNear(salon.Pixel("head_Material", 100, 50), {245, 102, 51});
  EXPECT_EQ(face.Material->GetColor("_Color"), Color());

  const std::weak_ptr<Texture> composite = face.ClonedTexture;
  for (const auto& one : {lips, more}) salon.girl->ApplyMaterialCustomizers(one, true);
  salon.girl->RenderMaterials(CosmeticPart::None);
  EXPECT_EQ(face.Material->GetTexture("_MainTex"), face.MaterialBaseTexture);
  EXPECT_EQ(face.Material->GetColor("_Color"), (Color{1.2f, 0.5f, 0.25f, 1}));
  EXPECT_TRUE(composite.expired());
}

TEST(MakeUp, IsRenewedOnEachPartThatIsAskedFor) {
  Salon salon({"body", "UpperLimbs", "LowerLimbs"});
  for (const char* part : {"body", "UpperLimbs", "LowerLimbs"}) salon.girl->ApplyMaterialCustomizers(Lipstick("tattoo", part), false);
  salon.girl->RenderMaterials(CosmeticPart::body | CosmeticPart::LowerLimbs | CosmeticPart::Head);
  EXPECT_TRUE(salon.Part("body").ClonedTexture && salon.Part("LowerLimbs").ClonedTexture);
  EXPECT_FALSE(salon.Part("UpperLimbs").ClonedTexture);
}

TEST(MakeUp, IsPutTogetherAnewOnlyWhereItDiffers) {
  Salon salon({"head_Material"});
  const auto& composite = salon.Part("head_Material").ClonedTexture;
  const auto lips = Lipstick(), skin = std::make_shared<MaterialCustomizer>();
  skin->AddSkinColor(1.2f, 0.5f, 0.25f, 1);
  const auto change = [&](const auto& what, bool takesOff) { salon.girl->ApplyMaterialCustomizers(what, takesOff); };
  change(lips, false);
  salon.girl->RenderMaterials(CosmeticPart::All);
  const auto first = composite;
  change(lips, true), change(lips, false);
  salon.girl->RenderMaterials(CosmeticPart::All);
  EXPECT_TRUE(first && composite == first && first->IsLive());
  change(skin, false);
  salon.girl->RenderMaterials(CosmeticPart::All);
  EXPECT_NE(composite, first);
}

// What is no layer is a value of the material.
TEST(MakeUp, ChangesMaterialsByParameterToo) {
  Salon salon({"hat"});
  auto& hat = *salon.Part("hat").Material;
  const auto dye = std::make_shared<MaterialCustomizer>();
  MaterialCustomItem item{"", "hat", "Color", "", "color1", ""};
  item.color_val = {0, 1, 0, 1};
  dye->AddItem(std::make_shared<MaterialCustomItem>(item));
  salon.girl->ApplyMaterialCustomizers(dye, false);
  EXPECT_EQ(hat.GetColor("_Color"), (Color{0, 1, 0, 1}));
  salon.girl->ApplyMaterialCustomizers(dye, true);
  EXPECT_EQ(hat.GetColor("_Color"), Color());
  salon.Part("hat").SetupMaterialWithBlendMode(BlendMode::Fade);
  EXPECT_TRUE(hat.GetFloat("_Mode") == 2 && hat.Keywords.contains("_ALPHABLEND_ON"));
  salon.Part("hat").SetupMaterialWithBlendMode(BlendMode::Opaque);
  EXPECT_TRUE(hat.GetFloat("_Mode") == 0 && hat.Keywords.empty() && hat.RenderQueue == -1);
}

TEST(MakeUp, GivesSkinAnotherRelief) {
  Salon salon({"body"});
  OzuBundle bundle("scars");
  sample::AddTexture(bundle, "scars", sample::Plain(8, 8, {200, 90, 255, 255}));
  const auto scars = std::make_shared<MaterialCustomizer>();
  scars->DecompressedTextures = bundle.DecompressedTextures;
  scars->AddItem(std::make_shared<MaterialCustomItem>("Tex", "body", "Texture", ".normal_bitmap", "filename", "scars"));
  const auto relief = [&] { return salon.Part("body").Material->GetTexture("_BumpMap"); };
  ASSERT_FALSE(relief()) << "the skin's picture is none";
  salon.girl->ApplyMaterialCustomizers(scars, false);
  ASSERT_TRUE(relief());
  const Picture lean = relief()->ToPicture();
  EXPECT_NEAR(lean.At(3, 3)[3], 200, 4);
  EXPECT_NEAR(lean.At(3, 3)[1], 90, 4);
  salon.girl->ApplyMaterialCustomizers(scars, true);
  EXPECT_FALSE(relief());
}

TEST(MakeUp, AnotherSkinOfTheHeadIsSeenWithoutAnyToo) {
  Salon salon({"head_Material"});
  const auto freckled = Lipstick("freckles");
  freckled->ClearItems();
  const MaterialCustomItem skin{"Tex", "head_Material", "Texture", "diffuse.skinhead_bitmap", "filename", "red"};
  freckled->AddItem(std::make_shared<MaterialCustomItem>(skin));
  for (const bool takesOff : {false, true}) {
    salon.girl->ApplyMaterialCustomizers(freckled, takesOff);
    salon.girl->RenderMaterials(CosmeticPart::All);
    ExpectNear(salon.Pixel("head_Material", 4, 2), takesOff ? std::array{204, 204, 204} : std::array{255, 0, 0});
  }
}

TEST(MakeUp, SurvivesADamagedPackage) {
  Salon salon({"head_Material"});
  const auto lips = Lipstick();
  lips->DecompressedTextures = std::make_shared<DecodedTextures>();
  salon.girl->ApplyMaterialCustomizers(lips, false);
  salon.girl->RenderMaterials(CosmeticPart::Head);
  salon.girl->RenderMaterials(CosmeticPart::All);
  ExpectNear(salon.Pixel("head_Material", 5, 5), {204, 149, 120});
}

TEST(MakeUp, CanBeLookedAtLayerByLayer) {
  Salon salon({"head_Material"});
  const auto lips = Lipstick();
  lips->Items()[0]->value = "../../outside/red";
  salon.girl->ApplyMaterialCustomizers(lips, false);
  const TemporaryFolder folder;
  salon.Part("head_Material").DumpLayers(folder / "layers");
  EXPECT_TRUE(std::filesystem::exists(folder / "layers/red.png") && std::filesystem::exists(folder / "layers/MaterialBase.png"));
}

TEST(MakeUp, IsFreedWithItsWearer) {
  Salon salon({"head_Material"});
  salon.girl->ApplyMaterialCustomizers(Lipstick(), false);
  salon.girl->RenderMaterials(CosmeticPart::All);
  const auto composite = salon.Part("head_Material").ClonedTexture;
  salon.girl->Owner().Destroy();
  salon.engine.Step(0.1f);
  EXPECT_FALSE(composite->IsLive());
}

TEST(Eyes, ShareTheirLens) {
  Salon salon({"eye_color_L", "eye_color_R"});
  const auto lens = Lipstick();
  lens->ClearItems();
  for (const char* eye : {"eye_color_L", "eye_color_R"}) {
    const MaterialCustomItem picture{"Tex", eye, "Texture", ".color_con_bitmap", "filename", "red"};
    lens->AddItem(std::make_shared<MaterialCustomItem>(picture));
  }
  const auto isWorn = [&](const char* eye) { return IsLive(salon.Part(eye).Material->GetTexture("_ContactLensTex")); };
  for (const bool takesOff : {false, true, false}) {
    salon.girl->ApplyMaterialCustomizers(lens, takesOff);
    EXPECT_EQ(std::pair(isWorn("eye_color_L"), isWorn("eye_color_R")), std::pair(!takesOff, !takesOff));
  }
}

TEST(Eyes, GetTheirColourAndLashesBack) {
  Salon salon({"eye_color_L", "eye_lash"});
  auto &eye = *salon.Part("eye_color_L").Material, &lashes = *salon.Part("eye_lash").Material;
  const Color born = eye.GetColor("_Color");
  const auto plain = lashes.GetTexture("_MainTex");
  const auto green = std::make_shared<MaterialCustomizer>(), longer = Lipstick(), longest = Lipstick("more");
  green->AddEyeColor(0.2f, 1.4f, 0.3f, 1);
  for (const auto& one : {longer, longest}) {
    one->ClearItems();
    const MaterialCustomItem lash{"Tex", "eye_lash", "Texture", ".Eye_Lash_Bitmap", "filename", "red"};
    one->AddItem(std::make_shared<MaterialCustomItem>(lash));
  }

  for (const auto& one : {green, longer, longest}) salon.girl->ApplyMaterialCustomizers(one, false);
  EXPECT_EQ(eye.GetColor("_Color"), (Color{0.2f, 1.4f, 0.3f, 1}));
  EXPECT_EQ(lashes.GetTexture("_MainTex")->Name, "more:red");
  for (const auto& one : {green, longer}) salon.girl->ApplyMaterialCustomizers(one, true);
  EXPECT_EQ(eye.GetColor("_Color"), born);
  EXPECT_EQ(lashes.GetTexture("_MainTex")->Name, "more:red") << "whichever goes first";
  salon.girl->ApplyMaterialCustomizers(longest, true);
  EXPECT_EQ(lashes.GetTexture("_MainTex"), plain);
}
