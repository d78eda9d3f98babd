#include <gmock/gmock.h>

#include "avatar/components/MaterialComponent.h"
#include "avatar/components/TattooRendererComponent.h"
#include "engine/data/AnimationClip.h"
#include "tests/avatar/SampleBundle.h"

using namespace Tovani::Ozu;
using testing::UnorderedElementsAre;

namespace {

// She as the build has made her, imported as the game does it.
struct Wardrobe : testing::Test {
  Engine engine;
  Ref<OzuRootComponent> body = Import("Avatar/Female_body_new.ozu"), head = Import("Avatar/UniversalHead_new.ozu");
  Object& girl = engine.Scene().AddChild("girl");

  static std::shared_ptr<OzuBundle> Read(const std::string& name) {
    const std::string file = ReadWholeFile("downloads/" + name).value();
    return sample::Read({file.begin(), file.end()});
  }
  static Ref<OzuRootComponent> Import(const std::string& name) { return sample::Import(*Read(name)); }

  void SetUp() override {
    ASSERT_TRUE(body && head);
    OzuRootComponent::SetParent(body->Owner(), &girl);
    head->AttachTo(body, true);
    (*body->Bones.Find("Bip01 Head"))->SetLocalScale(Vec3(1, 1, 1) * .93f);  // as the game shows her
  }
};

// Points of a part in the scene, as far as they lie around the neck.
std::vector<Vec3> PointsAtNeck(const OzuRootComponent& asset, const std::string& part, Vec3 neck) {
  std::vector<Vec3> points;
  for (const auto& renderer : asset.SkinnedMeshRenderers) {
    if (renderer->Owner().Name() != part) continue;
    const Matrix4 place = renderer->Owner().LocalToWorld();
    const auto mesh = renderer->ShownMesh();
    for (const Vec3 p : mesh->Vertices())
      if ((place.Point(p) - neck).Length() < .12f) points.push_back(place.Point(p));
  }
  return points;
}

}  // namespace

TEST_F(Wardrobe, HerBodyAndHeadHaveAllThatIsLookedUp) {
  for (const char* bone : {"Bip01", "Bip01 Pelvis", "Bip01 L Thigh", "Bip01 R Thigh", "Bip01 L Clavicle", "Bip01 R Clavicle",
                           "Bip01 Head", "Bip01 L Toe0", "Bip01 R Toe0"})
    EXPECT_TRUE(body->Bones.Contains(bone)) << bone;
  for (const char* bone : {"dummy_head", "Dummy_tougue1", "Dummy_Leye", "Dummy_Reye"}) EXPECT_TRUE(head->Bones.Contains(bone)) << bone;
  const auto materials = [](const OzuRootComponent& asset) {
    std::vector<std::string> names;
    for (const auto& material : asset.Materials) names.push_back(material->Name);
    return names;
  };
  EXPECT_THAT(materials(*body), UnorderedElementsAre("body", "UpperLimbs", "LowerLimbs", "slip_top", "slip_pants"));
  EXPECT_THAT(materials(*head), UnorderedElementsAre("head_Material", "eye_color_L", "eye_color_R", "eye_lash", "tooth"));
  for (const char* eye : {"girl_head.0", "girl_head.1"}) EXPECT_TRUE(head->Owner().FindChild(eye)) << eye;
  EXPECT_EQ(body->CheckSkinBind() + head->CheckSkinBind(), 0);
  for (const auto& [part, asset] : {std::pair("body", &*body), {"head", &*head}})
    EXPECT_TRUE(asset->Owner().FindChild(part)->Get<MaterialComponent>()->Material->GetTexture("_BumpMap")) << "the relief of her " << part;
}

TEST_F(Wardrobe, MovementsReachAllPartsOfHer) {
  const auto layers = [&](const std::string& name) {
    OzuAssetImporter importer;
    importer.Import(*Read(name), {.AnimationRoot = &girl, .HeadComponent = head, .BodyComponent = body});
    std::map<std::string, std::size_t> tracks;
    for (const auto& clips : importer.AnimationClips)
      for (const auto& [layer, clip] : clips) tracks[std::string(ToText(layer))] = clip->Tracks().size();
    return tracks;
  };
  const auto pose = layers("3DPackages/Animation/animation.415.ozu");
  std::size_t moved = 0;
  for (const auto& [layer, count] : pose) moved += count;
  using testing::Key;
  EXPECT_THAT(pose, UnorderedElementsAre(Key("UpperBody"), Key("LowerBody"), Key("LeftArm"), Key("RightArm")));
  EXPECT_EQ(moved, 276u) << "all but the four bones that shoes move, or she keeps some of the last pose";
  EXPECT_THAT(layers("3DPackages/Animation/animation.437.ozu"), UnorderedElementsAre(testing::Pair("Head", 28)));
}

TEST_F(Wardrobe, HerNeckStaysClosedWhenSheBends) {
  const auto shared = [&] {
    const Vec3 neck = (*body->Bones.Find("Bip01 Head"))->Position();
    const std::vector<Vec3> above = PointsAtNeck(*head, "head", neck), below = PointsAtNeck(*body, "body", neck);
    return std::ranges::count_if(above, [&](Vec3 a) {
      return std::ranges::any_of(below, [&](Vec3 b) { return (a - b).Length() < 2e-4f; });
    });
  };
  const auto atRest = shared();
  EXPECT_GT(atRest, 40);
  for (const char* bone : {"Bip01 Spine2", "Bip01 Neck1", "Bip01 Head"})
    (*body->Bones.Find(bone))->SetLocalRotation(Quaternion::FromAxis({1, .5f, 0}, 15));
  EXPECT_EQ(shared(), atRest);
}

TEST_F(Wardrobe, HerNeckBendsWithAClosedCollar) {
  const auto top = Import("3DPackages/Material/texture_c_hd_pvretc2.84.ozu");
  top->AttachTo(body);
  for (const auto& source : {head, body}) top->AddSkinBindBoneSource(source);
  top->ApplySkinBind();
  const auto pointsOf = [](std::initializer_list<Ref<OzuRootComponent>> assets) {
    std::vector<Vec3> points;
    for (const auto& asset : assets)
      for (const auto& renderer : asset->SkinnedMeshRenderers) {
        const auto mesh = renderer->ShownMesh();
        for (const Vec3 p : mesh->Vertices()) points.push_back(renderer->Owner().LocalToWorld().Point(p));
      }
    return points;
  };
  const std::vector<Vec3> cloth = pointsOf({top}), skin = pointsOf({body, head});
  const Vec3 neck = (*body->Bones.Find("Bip01 Neck"))->Position();
  std::map<std::size_t, std::size_t> below;  // some points of the collar, with the skin that lies there
  for (std::size_t i = 0; i < cloth.size(); i += 8)
    if ((cloth[i] - neck).Length() < .09f)
      below[i] = std::size_t(std::ranges::min_element(skin, {}, [&](Vec3 p) { return (p - cloth[i]).Length(); }) - skin.begin());
  ASSERT_GT(below.size(), 20u);
  for (const char* bone : {"Bip01 Neck", "Bip01 Neck1", "Bip01 Head"})
    (*body->Bones.Find(bone))->SetLocalRotation(Quaternion::FromAxis({1, .5f, 0}, 8));
  const std::vector<Vec3> clothNow = pointsOf({top}), skinNow = pointsOf({body, head});
  float most = 0;
  for (const auto& [a, b] : below)
    most = std::max(most, std::abs((clothNow[a] - skinNow[b]).Length() - (cloth[a] - skin[b]).Length()));
  EXPECT_LT(most, .012f) << "or it comes through sheer cloth";
}

TEST_F(Wardrobe, HerLashesFollowTheLidsOfAFaceShape) {
  const auto places = [&](const char* part) { return head->Owner().FindChild(part)->Get<SkinnedMeshRenderer>()->SharedMesh->Vertices(); };
  const auto face = places("head"), lashes = places("lashes");
  const auto open = [&](float eyes) { MapIgnoringCase<float> shape; shape.Set("own_eyes", eyes), head->ApplyMorph(shape); };
  open(100);
  EXPECT_NE(places("head"), face);
  EXPECT_NE(places("lashes"), lashes);
  open(50);
  EXPECT_EQ(places("head"), face) << "in the middle she is herself";
  EXPECT_EQ(places("lashes"), lashes);
}

TEST_F(Wardrobe, NoFaceShapePushesHerTemplesOutOfLongHair) {
  const auto places = [&] { return head->Owner().FindChild("head")->Get<SkinnedMeshRenderer>()->SharedMesh->Vertices(); };
  const auto rest = places();
  for (const char* channel : {"jaw_width", "cheekbones", "cheeks", "face_length", "jaw_angle", "own_fullness"}) {
    MapIgnoringCase<float> shape;
    shape.Set(channel, 100), head->ApplyMorph(shape);
    const auto shaped = places();
    EXPECT_NE(shaped, rest) << channel;
    float most = 0;
    for (std::size_t i = 0; i < rest.size(); ++i)
      if (std::abs(rest[i].x) > .062f && rest[i].y > 1.55f) most = std::max(most, (shaped[i] - rest[i]).Length());
    EXPECT_LT(most, .0015f) << channel;
  }
}

TEST_F(Wardrobe, HerMouthIsDarkFromFloorToRoof) {
  const auto face = head->Owner().FindChild("head")->Get<SkinnedMeshRenderer>()->SharedMesh;
  int inside = 0;
  for (std::size_t i = 0; i < face->Vertices().size(); ++i) {
    const Vec3 fromMiddle = face->Vertices()[i] - Vec3(0, 1.502f, -.07f);
    if (std::abs(fromMiddle.x) > .01f || std::abs(fromMiddle.y) > .032f || std::abs(fromMiddle.z) > .025f) continue;
    ++inside;
    EXPECT_GT(face->Uvs(0)[i].x, .99f) << "skin";
  }
  EXPECT_GT(inside, 40);
}

TEST_F(Wardrobe, ALipstickColoursNothingButHerLips) {
  Object& renderer = engine.Scene().AddChild("renderer");
  renderer.SetTag(std::string(TattooRendererComponent::Tag));
  renderer.Add<TattooRendererComponent>();
  const auto head = Import("Avatar/UniversalHead_new.ozu");  // one that finds the renderer
  head->SetRenderQuality(false, ShaderBinaryBlend::Quality::R512, ShaderBinaryBlend::Colorbits::ARGB, TextureFormat::RGBA32);
  const auto faceWith = [&](const std::string& lipstick) {
    const auto package = Read("3DPackages/Material/texture_c_hd_pvretc2." + lipstick + ".ozu");
    const auto paint = package->MaterialCustomizer;
    paint->AssetId = lipstick;
    paint->DecompressedTextures = package->DecompressedTextures;
    head->ApplyMaterialCustomizers(paint, false);
    head->RenderMaterials(CosmeticPart::All);
    const Picture face = head->Owner().FindChild("head")->Get<MaterialComponent>()->Material->GetTexture("_MainTex")->ToPicture();
    head->ApplyMaterialCustomizers(paint, true);
    return face;
  };
  const Picture red = faceWith("348"), black = faceWith("356");
  ASSERT_EQ(red.width, black.width);
  int elsewhere = 0, least = 255;
  for (int y = 0; y < red.height; ++y)
    for (int x = 0; x < red.width; ++x) {  // the picture lies on its side
      const Vec2 place((float(y) + .5f) / float(red.height) * 1.6f - .8f, (float(x) + .5f) / float(red.width) * 1.6f + 6.25f);
      const int apart = std::abs(red.At(x, y)[0] - black.At(x, y)[0]);
      const bool isNearLips = std::abs(place.x) < .29f && place.y > 6.46f && place.y < 6.75f;
      if ((place - Vec2(0, 6.55f)).Length() < .03f) least = std::min(least, apart);  // the middle of her lower lip
      elsewhere += !isNearLips && apart > 2;
    }
  EXPECT_GT(least, 80);
  EXPECT_EQ(elsewhere, 0);
}
