#pragma once
#include <gmock/gmock.h>

#include "avatar/AssetOzuManager.h"
#include "avatar/CharacterManager.h"
#include "avatar/components/MaterialComponent.h"
#include "data/db/Animation.h"
#include "data/db/AppLibrary3dLayerConflicts.h"
#include "data/db/Category.h"
#include "data/db/GeneralConfig.h"
#include "data/db/Item.h"
#include "tests/avatar/SampleBundle.h"
#include "tests/data/CatalogueFixture.h"

// A girl made of squares, and products for her whose packages lie in the mirror once somebody has put them there.
struct Wardrobe : CatalogueFixture {
  using Category = Tovani::KIV::DB::Category;
  using Item = Tovani::KIV::DB::Item;
  using Products = kivCharacter::Products;

  Engine engine;
  CharacterManager& manager;

  Wardrobe() : manager((BuildAvatarScene(), *CharacterManager::Instance())) {
    service->Connection->CreateTable<Item>();
    service->Connection->CreateTable<Tovani::KIV::DB::Animation>();
    service->Connection->CreateTable<Tovani::KIV::DB::GeneralConfig>();
    service->Connection->CreateTable<Tovani::KIV::DB::AppLibrary3dLayerConflicts>();
    AssetOzuManager::Instance()->Init({"Avatar/", "3DPackages/Animation/", "3DPackages/Material/"});
    manager.Download = [](const std::string&, const CharacterManager::Callback& done, const auto&) { done(); };
    Pack("Avatar/Female_body_new.ozu", {{"body.kru", Shape({"body", "UpperLimbs", "LowerLimbs"}, {"Bip01", "Bip01 L Clavicle",
                                         "Bip01 L Toe0", "Bip01 R Toe0", "Bip01 Head"})}, Colour(204)});
    Pack("Avatar/UniversalHead_new.ozu", {{"head.kru", Shape({"head_Material", "eye_color_L"}, {"dummy_head", "Dummy_tougue1"})},
                                          Colour(204)});
  }

  // Each bone hangs on the one before.
  static Bytes Shape(const std::vector<std::string>& materials, const std::vector<std::string>& bones = {}) {
    sample::Kru kru;
    kru.CreateVersionBlock("kru_2");
    const auto root = kru.CreateTransformResource("RootTransform");
    for (const auto& material : materials) {
      root->ChildResources.push_back(sample::MakeSquare(kru, "part of " + material, material));
      if (material == "head_Material") AddChin(kru, *root->ChildResources.back());
    }
    auto parent = root;
    for (const auto& bone : bones) {
      const auto child = kru.CreateTransformResource(bone);
      parent->ChildResources.push_back(child);
      parent = child;
    }
    kru.CreateHierarchyBlock(*root);
    return sample::Written(kru);
  }
  // At 50 the face is as it was made.
  static void AddChin(sample::Kru& kru, sample::BlockResource& face) {
    const auto skin = kru.CreateSkinBindingBlock("skin");
    skin->AddBone("dummy_head", {});
    auto& mesh = static_cast<sample::MeshBlock&>(*face.ChildResources.at(1));
    mesh.skinBindID = skin->m_blockID;
    mesh.boneWeightArray.assign(mesh.vertexArray.size(), {{0}, {1}});
    const auto chin = kru.CreateMorphChannelBlock("chin");
    chin->channelName = "chin";
    for (const float percentage : {0.f, 50.f, 100.f}) chin->AddTarget(percentage, sample::Wider(mesh, percentage - 50));
    face.ChildResources.push_back(chin);
  }
  static Bytes Movement(const std::string& bone) {
    const Curve still{{{0, 0}, {1, 0}}}, up{{{0, 0}, {1, 2}}};
    sample::Kru kru;
    kru.CreateVersionBlock("kru_2");
    kru.CreateAnimationBlock("wave")->CreateTracks({{bone, {{"pos_x", still}, {"pos_y", up}, {"pos_z", still}}}},
                                                   sample::AnimationBlock::TRACK_P);
    return sample::Written(kru);
  }
  static DataToPack Colour(std::uint8_t grey) {
    return {"colour.pvr", Tovani::Imaging::WritePvr(sample::Plain(8, 8, {grey, grey, grey, 255}))};
  }
  static DataToPack Definition(std::string_view xml) { return {"wearing.sip", Bytes(xml.begin(), xml.end())}; }
  void Pack(const std::string& name, const std::vector<DataToPack>& entries) {
    std::filesystem::create_directories((folder / name).parent_path());
    WriteZip(folder / name, entries);
  }

  // Products

  std::shared_ptr<Product> Make(int id, int category, const char* type, const std::function<void(Item&)>& change) {
    Add<Item>([&](Item& row) { row.ItemId = id, row.AppLibrary3DTextureId = id, change(row); });
    Add<Product>([&](Product& row) { row.ProductId = row.ItemId = id, row.CategoryId = category, row.AssetTypeString = type; });
    return service->GetProdcutByProdcutId(id);
  }
  std::shared_ptr<Product> MakeCloth(int id, int category, int layer, std::string_view xml = "<sip/>") {
    auto cloth = Make(id, category, "ozuType", [&](Item& row) {
      row.AssetType = "ozu", row.ConflictLayerId1 = row.RenderQueue = layer;
    });
    Pack(cloth->Item()->OzuFileName(), {{"cloth.kru", Shape({"cloth_layer_1"})}, Colour(std::uint8_t(id)), Definition(xml)});
    return cloth;
  }
  std::shared_ptr<Product> MakeLipstick(int id) {
    auto lips = Make(id, Category::Lips, "ozuType", [](Item& row) { row.AssetType = "ozu", row.ConflictLayerId1 = 40; });
    const auto* xml = R"(<sip><BlendLayer mtl="head_Material" fname="colour.pvr"/></sip>)";
    Pack(lips->Item()->OzuFileName(), {Colour(std::uint8_t(id)), Definition(xml)});
    return lips;
  }
  std::shared_ptr<Product> MakeSetting(int id, int category, const char* type, const std::string& data) {
    return Make(id, category, "jsonType", [&](Item& row) { row.AssetType = "json", row.JsonType = type, row.JsonData = data; });
  }
  std::shared_ptr<Product> MakeColor(int id, int category, const char* type, float red) {
    return MakeSetting(id, category, type, R"({"r": )" + ToText(red) + R"(, "g": 0.5, "b": 0.25})");
  }
  std::shared_ptr<Product> MakeMovement(int id, int category, const char* bone) {
    Add<Tovani::KIV::DB::Animation>([&](auto& row) { row.AnimationId = row.AssetLibraryAnimationId = id; });
    Add<Product>([&](Product& row) {
      row.ProductId = row.AnimationId = id, row.CategoryId = category;
      row.AssetTypeString = category == Category::Expression ? "faceAnimationType" : "bodyAnimationType";
    });
    Pack(AssetOzuManager::GetAnimationPath(id), {{"wave.kru", Movement(bone)}});
    return service->GetProdcutByProdcutId(id);
  }
  void Displaces(int layer, int other) {
    Add<Tovani::KIV::DB::AppLibrary3dLayerConflicts>([&](auto& row) {
      row.AppLibrary3dLayerConflictId = layer * 1000 + other, row.AppLibrary3dLayer1Id = layer, row.AppLibrary3dLayer2Id = other;
    });
  }
  void SetDefaults(const std::string& ids) {
    Add<Tovani::KIV::DB::GeneralConfig>([&](auto& row) { row.Key = "DefaultItems", row.Value = ids; });
  }

  // What can be seen of her

  kivCharacter& Girl() { return *manager.MainCharacter(); }
  Material& Part(const std::string& material) {
    return *Girl().Owner().FindChild("part of " + material)->Get<Tovani::Ozu::MaterialComponent>()->Material;
  }
  std::shared_ptr<Texture> Face() { return Part("head_Material").GetTexture("_MainTex"); }
  float Chin() {
    const auto face = Girl().Owner().FindChild("part of head_Material")->Get<SkinnedMeshRenderer>();
    return -face->SharedMesh->Vertices().at(0).z;
  }
  std::size_t AssetsInScene() { return engine.Scene().GetAllInChildren<Tovani::Ozu::OzuRootComponent>().size(); }
};
