#include <random>
#include <ranges>

#include "engine/animation/AnimationPlayer.h"
#include "engine/loop/TaskPool.h"
#include "engine/ui/Screen.h"
#include "tests/avatar/Wardrobe.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using testing::UnorderedElementsAreArray;

struct Dressing : Wardrobe {};

TEST_F(Dressing, PutsOnTakesOffAndUndoes) {
  Displaces(1, 2), Displaces(2, 1), Displaces(1, 1), Displaces(2, 2);
  const auto dress = MakeCloth(11, Category::DressesId, 1), top = MakeCloth(21, Category::TopsId, 2);
  const auto heels = MakeCloth(51, Category::ShoesId, 5, R"(<sip heel="0.05" shoe="0.01"/>)");
  manager.ShowCharacter(true);
  const float floor = Girl().CharacterComponent->Body()->Owner().LocalPosition().y;

  int worn = 0;
  const auto count = [&] { ++worn; };
  manager.WearProduct(dress, count);
  manager.WearProduct(heels, count);
  EXPECT_EQ(worn, 2);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11, 51));
  EXPECT_FLOAT_EQ(Girl().CharacterComponent->Body()->Owner().LocalPosition().y, floor + 0.06f);
  const auto& asset = *Girl().CharacterComponent->Assets.at(0);
  EXPECT_TRUE(asset.Owner().IsActive());
  EXPECT_EQ(asset.Owner().Layer(), OrthographicCameraSetup::AvatarLayer);
  EXPECT_EQ(asset.Materials.at(0)->DrawingOrder(), 3002);

  manager.WearProduct(top);
  EXPECT_THAT(manager.GetEquippedItemIds(), UnorderedElementsAre(21, 51)) << "a top and a dress don't go together";
  manager.WearProduct(heels);
  EXPECT_FLOAT_EQ(Girl().CharacterComponent->Body()->Owner().LocalPosition().y, floor);
  manager.Undo();
  manager.Undo();
  EXPECT_THAT(manager.GetEquippedItemIds(), UnorderedElementsAre(11, 51));
  manager.Redo();
  EXPECT_THAT(manager.GetEquippedItemIds(), UnorderedElementsAre(21, 51));
  manager.UndoAll();
  EXPECT_THAT(manager.GetEquippedItemIds(), IsEmpty());
  EXPECT_FALSE(manager.HasPreviousHistory());
  manager.Redo();
  manager.WearProduct(top);
  EXPECT_FALSE(manager.HasNextHistory());
}

TEST_F(Dressing, StandardClothesComeBack) {
  const auto bra = MakeCloth(31, Category::Bras, 1), dress = MakeCloth(11, Category::DressesId, 2);
  SetDefaults(R"(["31"])");
  manager.GetCharacter("1");
  manager.ShowCharacter(true);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(31));
  manager.WearProduct(dress);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11));
  manager.WearProduct(dress);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(31));
}

TEST_F(Dressing, APackageThatCameTooLateIsTriedAgain) {
  const auto dress = MakeCloth(11, Category::DressesId, 1);
  const auto file = folder / dress->Item()->OzuFileName();
  std::filesystem::rename(file, folder / "on its way");
  manager.WearProduct(Products{dress});
  EXPECT_TRUE(manager.IsEquipped(dress));
  EXPECT_THAT(Girl().CharacterComponent->Assets, IsEmpty());
  std::filesystem::rename(folder / "on its way", file);
  manager.WearProduct(Products{dress});
  EXPECT_EQ(Girl().CharacterComponent->Assets.size(), 1u);
}

TEST_F(Dressing, OnANewMachineHerClothesComeByThemselves) {
  const std::string dress = MakeCloth(11, Category::DressesId, 1)->Item()->OzuFileName();
  std::filesystem::rename(folder / dress, folder / "on the server");
  player.EquippedProducts = {11};
  manager.Download = [&](const std::string& name, const auto& done, const auto&) {
    std::filesystem::rename(folder / "on the server", folder / name);
    done();
  };
  EXPECT_EQ(Girl().CharacterComponent->Assets.size(), 1u);
}

TEST_F(Dressing, TheOutfitAskedForLastIsTheOneThatStays) {
  const auto dress = MakeCloth(11, Category::DressesId, 1), top = MakeCloth(21, Category::TopsId, 2);
  std::vector<CharacterManager::Callback> downloads;
  manager.Download = [&](const std::string&, const auto& done, const auto&) { downloads.push_back(done); };
  int answers = 0;
  manager.WearProduct(Products{dress}, [&] { ++answers; }, {}, true);
  manager.WearProduct(Products{top}, [&] { ++answers; }, {}, true);
  EXPECT_EQ(Girl().Owner().Layer(), 0) << "she is hidden while it loads";
  downloads.at(1)();
  downloads.at(0)();
  downloads.at(0)();
  EXPECT_EQ(answers, 2);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(21));
  EXPECT_EQ(Girl().Owner().Layer(), OrthographicCameraSetup::AvatarLayer);
}

TEST_F(Dressing, ABrokenColourLeavesHerVisibleAndItsErrorReachesTheCaller) {
  const auto broken = MakeSetting(161, Category::SkinTone, "skin_color", "{");
  const auto tone = MakeColor(162, Category::SkinTone, "skin_color", 1);
  manager.ShowCharacter(true);
  manager.WearProduct(tone);
  EXPECT_ANY_THROW(manager.WearProduct(Products{broken}, {}, {}, true));
  EXPECT_EQ(Girl().Owner().Layer(), OrthographicCameraSetup::AvatarLayer);
  manager.Undo();
  manager.WearProduct(Products{tone});
  EXPECT_TRUE(manager.HasPreviousHistory());
}

TEST_F(Dressing, ColoursAndFaceShapesMayHaveTheirNumbersInQuotes) {
  manager.ShowCharacter(true);
  manager.WearProduct(MakeSetting(161, Category::SkinTone, "skin_color", R"({"r": "0.5", "g": 0.5, "b": "0.25"})"));
  manager.WearProduct(MakeSetting(151, Category::FaceShape, "face_shape", R"({"chin": "100"})"));
  EXPECT_EQ(Part("body").GetColor("_Color"), (Color{0.5f, 0.5f, 0.25f, 1}));
  EXPECT_EQ(Chin(), 50);
}

TEST_F(Dressing, PosesAndExpressionsPlaySideBySide) {
  const auto wave = MakeMovement(191, Category::PoseId, "Bip01 L Clavicle");
  const auto smile = MakeMovement(741, Category::Expression, "Dummy_tougue1");
  manager.ShowCharacter(true);
  manager.WearProduct(wave);
  manager.WearProduct(smile);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(741, 191));
  manager.PauseAnimation();
  manager.SetAnimationTime(50);
  engine.Step(0.1f);
  for (const char* bone : {"Bip01 L Clavicle", "Dummy_tougue1"})
    EXPECT_NEAR(Girl().Owner().FindChild(bone)->LocalPosition().y, 1, 1e-4) << bone;
  manager.UndoAll();
  EXPECT_THAT(manager.GetEquippedItemIds(), IsEmpty());
}

TEST_F(Dressing, SheStandsStillInANewPoseTooUntilSheLeaves) {
  const auto wave = MakeMovement(191, Category::PoseId, "Bip01 L Clavicle"), bow = MakeMovement(192, Category::PoseId, "Bip01 L Clavicle");
  const auto next = [&] {
    engine.Step(0.1f);
    return Girl().Owner().FindChild("Bip01 L Clavicle")->LocalPosition().y;
  };
  manager.ShowCharacter(true);
  manager.WearProduct(wave);
  manager.PauseAnimation();
  manager.WearProduct(bow);
  next();
  EXPECT_EQ(next(), next());
  manager.ShowCharacter(false);
  manager.ShowCharacter(true);
  EXPECT_NE(next(), next());
}

TEST_F(Dressing, MakeUpOfOneFigureIsNotOnTheOther) {
  const auto lips = MakeLipstick(100);
  const auto plain = Face();
  const auto other = manager.GetSecondCharacter("2", Products{});
  manager.WearProduct(lips);
  EXPECT_NE(Face(), plain);
  const auto& face = *other->Owner().FindChild("part of head_Material")->Get<Tovani::Ozu::MaterialComponent>();
  EXPECT_EQ(face.Material->GetTexture("_MainTex"), face.MaterialBaseTexture);
  manager.WearProduct(lips);
  EXPECT_EQ(Face(), plain);
}

TEST_F(Dressing, WhatIsNotHersGoesBack) {
  const auto dress = MakeCloth(11, Category::DressesId, 1), heels = MakeCloth(51, Category::ShoesId, 5, R"(<sip heel="0.05"/>)");
  player.OwenedProducts = {11};
  manager.ShowCharacter(true);
  const auto plain = Face();
  const float floor = Girl().CharacterComponent->Body()->Owner().LocalPosition().y;
  for (const auto& product : {dress, heels, MakeLipstick(100), MakeColor(161, Category::SkinTone, "skin_color", 0.5f)})
    manager.WearProduct(product);
  manager.RemoveNotOwnedItems({}, true);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11));
  EXPECT_THAT(player.EquippedProducts, ElementsAre(11));
  EXPECT_EQ(Face(), plain);
  EXPECT_EQ(Part("body").GetColor("_Color").r, 1);
  EXPECT_EQ(Girl().CharacterComponent->Body()->Owner().LocalPosition().y, floor);
}

// Her photo is taken in the same frame.
TEST_F(Dressing, SheIsWholeAsSoonAsSomethingIsTakenOff) {
  const auto dress = MakeCloth(11, Category::DressesId, 1), heels = MakeCloth(51, Category::ShoesId, 5);
  Mesh& skin = *Girl().Owner().FindChild("part of body")->Get<MeshFilter>()->SharedMesh;
  skin.SetUvs(1, std::vector<Vec2>(4, {1, 0}));
  int puttingOn = 0, takingOff = 0;
  Girl().EquipmentController->EquippedAsset.Connect(&Girl(), [&](auto&) { ++puttingOn; });
  Girl().EquipmentController->UnequippedAsset.Connect(&Girl(), [&](auto&) { ++takingOff; });
  manager.ShowCharacter(true);
  manager.WearProduct(dress);
  const auto worn = Girl().CharacterComponent->Assets.at(0);
  worn->Covers.set(1);
  manager.WearProduct(heels);
  ASSERT_THAT(skin.Triangles(0), IsEmpty());
  manager.RemoveNotOwnedItems();
  EXPECT_EQ(skin.Triangles(0).size(), 6u);
  EXPECT_FALSE(worn->Owner().IsActive());
  EXPECT_TRUE(puttingOn == 2 && takingOff == 2);
}

TEST_F(Dressing, TheLastTapWins) {
  const auto dress = MakeCloth(11, Category::DressesId, 1), top = MakeCloth(21, Category::TopsId, 1);
  const auto heels = MakeCloth(51, Category::ShoesId, 5);
  const auto wave = MakeMovement(191, Category::PoseId, "Bip01 L Clavicle"), bow = MakeMovement(192, Category::PoseId, "Bip01 L Clavicle");
  Displaces(1, 1);
  manager.ShowCharacter(true);
  std::vector<CharacterManager::Callback> downloads;
  manager.Download = [&](const std::string&, const auto& done, const auto&) { downloads.push_back(done); };
  const auto arriveInReverse = [&] {
    for (const auto& arrive : std::exchange(downloads, {}) | std::views::reverse) arrive();
  };
  int answers = 0;
  for (const auto& product : {dress, heels, wave, top, bow, heels}) manager.WearProduct(product, [&] { ++answers; });
  arriveInReverse();
  EXPECT_THAT(manager.GetEquippedItemIds(), UnorderedElementsAre(21, 51, 192));
  EXPECT_EQ(answers, 6);
  manager.WearProduct(dress);
  manager.WearProduct(Products{heels});
  arriveInReverse();
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(51)) << "another outfit replaces what was on its way";
  manager.WearProduct(Products{dress, wave});
  for (const auto& product : {top, bow}) manager.WearProduct(product);
  arriveInReverse();
  EXPECT_THAT(manager.GetEquippedItemIds(), UnorderedElementsAre(21, 192)) << "but not what was tapped after it";
}

TEST_F(Dressing, AnOutfitKeepsItsOwnPose) {
  const auto saved = MakeMovement(191, Category::PoseId, "Bip01 L Clavicle"), bow = MakeMovement(192, Category::PoseId, "Bip01 L Clavicle");
  player.EquippedProducts = {191};
  std::vector<CharacterManager::Callback> downloads;
  manager.Download = [&](const std::string&, const auto& done, const auto&) { downloads.push_back(done); };
  manager.ShowCharacter(true);
  manager.WearProduct(Products{bow});
  downloads.at(1)();
  downloads.at(0)();
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(192));
}

TEST_F(Dressing, TexturesGoWithTheFigureThatWoreThem) {
  const auto dress = MakeCloth(11, Category::DressesId, 1);
  manager.WearProduct(dress);
  const auto rival = manager.GetSecondCharacter("2", Products{dress, MakeCloth(21, Category::TopsId, 2)});
  manager.ShowCharacter(true, rival);
  EXPECT_EQ(AssetOzuManager::Instance()->SharedTextureCount(), 2);
  rival->Owner().Destroy();
  engine.Step(0.01f);
  EXPECT_EQ(AssetOzuManager::Instance()->SharedTextureCount(), 1) << "she still wears the dress";
}

TEST_F(Dressing, ABagMovesTheArmThatCarriesIt) {
  const auto wave = MakeMovement(191, Category::PoseId, "Bip01 L Clavicle"), bag = MakeCloth(61, Category::BagsId, 6);
  Pack(bag->Item()->OzuFileName(), {{"bag.kru", Shape({"bag"})}, {"swing.kru", Movement("Bip01 L Clavicle")}, Colour(9)});
  manager.ShowCharacter(true);
  manager.WearProduct(wave);
  const auto player = Girl().Get<AnimationPlayer>();
  const auto playing = [&] {
    std::string names;
    for (const auto& state : player->States())
      if (state->IsPlaying()) names += state->Name() + " ";
    return names;
  };
  const std::string pose = playing();
  EXPECT_THAT(pose, testing::HasSubstr("animation.191.ozu:LeftArm"));
  manager.WearProduct(bag);
  engine.Step(0.1f);
  EXPECT_THAT(playing(), testing::HasSubstr("texture_c_hd_pvretc2.61.ozu:LeftArm"));
  const std::string swinging = playing();
  manager.WearProduct(bag);
  engine.Step(0.1f);
  EXPECT_EQ(playing(), pose);
  manager.Undo();
  engine.Step(0.1f);
  EXPECT_EQ(playing(), swinging);

  this->player.OwenedProducts = this->player.EquippedProducts = {61, 191};
  manager.WearProduct(MakeMovement(192, Category::PoseId, "Bip01 L Clavicle"));
  manager.RemoveNotOwnedItems();
  engine.Step(0.1f);
  EXPECT_EQ(playing(), swinging) << "a borrowed pose goes back, the bag stays";
}

TEST_F(Dressing, PackagesAreReadAhead) {
  const auto dress = MakeCloth(11, Category::DressesId, 1);
  auto& packages = *AssetOzuManager::Instance();
  std::optional<bool> done;
  packages.PreloadOzu({dress->Item()->OzuFileName(), "missing.ozu"}, [&](bool success) { done = success; });
  for (int i = 0; i < 3; ++i) TaskPool::Shared().Drain(), engine.Step(0.01f);
  EXPECT_EQ(done, true);
  std::filesystem::remove(folder / dress->Item()->OzuFileName());
  manager.WearProduct(dress);
  EXPECT_EQ(Girl().CharacterComponent->Assets.size(), 1u);
}

TEST_F(Dressing, TheCameraComesCloser) {
  manager.ShowCharacter(true);
  auto& rig = *manager.OrthographicCameraSetup;
  int calls = 0;
  const auto count = [&] { ++calls; };
  rig.SetPan(0, 2, count);
  rig.SetZoom(1, count);
  engine.Step(0.1f);
  rig.SetPan(1, 1, count);  // the zoom jumps to its end
  EXPECT_EQ(Girl().Owner().LocalScale(), Vec3(2.2f, 2.2f, 2.2f));
  EXPECT_EQ(Girl().Owner().LocalPosition(), Vec3(0, -2.15f));
  for (int i = 0; i < 7; ++i) engine.Step(0.1f);
  EXPECT_EQ(Girl().Owner().LocalPosition(), Vec3(0, -1.075f));
  EXPECT_EQ(calls, 1);
  const auto inTheMiddle = [&] { return rig.CharacterRoot->WorldToLocal().Point(rig.Camera->Owner().Position()).y; };
  const float before = inTheMiddle();
  rig.StepAside(0.4f);
  for (int i = 0; i < 7; ++i) engine.Step(0.1f);
  EXPECT_LT(rig.CharacterRoot->LocalScale().x, 1) << "there is less room for her";
  EXPECT_NEAR(inTheMiddle(), before, 1e-4f);
}

TEST_F(Dressing, TheCameraSuitsEachScreen) {
  manager.ShowCharacter(true);
  auto& rig = *manager.OrthographicCameraSetup;
  const auto &camera = *rig.Camera;
  const float usual = camera.Size, depth = camera.Depth;
  const auto aside = [&] { return camera.Owner().Position().x / (2 * camera.Size * Screen::Aspect()); };  // in widths of the screen
  rig.ChangeTo(ScreenSetup::ChangeToDialogMode);
  EXPECT_NEAR(aside(), 0.25f, 1e-4f);
  rig.ChangeTo(ScreenSetup::RevertDressupSnapshotCamera);
  EXPECT_EQ(camera.Depth, 4) << "there is nothing to go back to";
  rig.ChangeTo(ScreenSetup::SetupDressupSnapshotCamera);
  rig.ChangeTo(ScreenSetup::SetupDressupSnapshotCamera);
  EXPECT_EQ(camera.Depth, 10);
  EXPECT_NEAR(aside(), 0, 1e-4f);
  rig.ChangeTo(ScreenSetup::RevertDressupSnapshotCamera);
  EXPECT_EQ(camera.Depth, 4);
  rig.ChangeTo(ScreenSetup::AvatarResetZoom);
  EXPECT_EQ(std::tuple(camera.Size, camera.Depth, camera.View), std::tuple(usual, depth, Rect{0, 0, 1, 1}));
}

TEST_F(Dressing, TwoPhotosTellWhereSheIs) {
  manager.ShowCharacter(true);
  Picture white, black;
  manager.OrthographicCameraSetup->TakeSnapShotWith2Textures(20, 40, [&](const Picture& onWhite, const Picture& onBlack) {
    white = onWhite, black = onBlack;
  });
  EXPECT_EQ(white.width, 0) << "not in the middle of a frame";
  for (int frame = 0; frame < 3; ++frame) engine.Step(0.1f);
  ASSERT_TRUE(white.width == 20 && black.height == 40);
  EXPECT_EQ(std::pair(int(*white.At(0, 39)), int(*black.At(0, 39))), std::pair(255, 0)) << "above her head";
  EXPECT_EQ(int(*white.At(10, 10)), int(*black.At(10, 10)));
  EXPECT_FALSE(manager.OrthographicCameraSetup->Camera->Background);
}

TEST_F(Dressing, HerPhotoHasWhatIsHighAboveHer) {
  manager.ShowCharacter(true);
  Girl().Owner().SetLocalScale({1, 3, 1});
  const Picture photo = manager.OrthographicCameraSetup->ToPicture(90, 160);
  EXPECT_EQ(int(photo.At(45, 159)[3]), 0);
  EXPECT_GT(int(photo.At(45, 150)[3]), 0);
}

TEST_F(Dressing, ARaisedHandStaysWhereHerPhotoEnds) {
  manager.ShowCharacter(true);
  Object& hand = Girl().Owner().AddChild("Bip01 L Finger2");
  hand.SetLocalPosition({0, 1.9f});
  for (int i = 0; i < 10; ++i) engine.Step(0.1f);
  EXPECT_LT(hand.Position().y, 1);
  EXPECT_GT(hand.Position().y, 0.9f) << "no smaller than that takes";
}

// A girl who changes at random, between things of every kind, some of which are late to arrive.
struct ThousandChanges : Wardrobe {
  Products all;
  std::mt19937 random{11};
  std::vector<CharacterManager::Callback> late;
  std::shared_ptr<Texture> plain;
  float ownEyes = 0;
  std::size_t empty = 0;  // how much is in the scene while she wears nothing

  ThousandChanges() {
    MakeThings();
    manager.Download = [&](const std::string&, const auto& done, const auto&) {
      if (Draw(3) == 0) done();
      else late.push_back(done);
    };
    manager.ShowCharacter(true);
    plain = Face();
    ownEyes = Part("eye_color_L").GetColor("_Color").r;
    Girl().EquipmentController->SetQuality(EquipmentController::EquipmentQualityEnum::NONE);  // small pictures are quick to paint
    Girl().PlayAnimation(0, 191);  // brings the skeleton that clips are fitted to
    Girl().PlayAnimation(0, 0);
    engine.Step(0.01f);
    empty = AssetsInScene();
  }

  void MakeThings() {
    for (int id = 1; id <= 4; ++id) {
      all.push_back(MakeCloth(10 + id, Category::DressesId, 1));
      all.push_back(MakeCloth(20 + id, Category::TopsId, 2));
      all.push_back(MakeCloth(30 + id, Category::SkirtsId, 3));
      all.push_back(MakeCloth(50 + id, Category::ShoesId, 5, R"(<sip heel="0.05"/>)"));
      all.push_back(MakeLipstick(100 + id));
      all.push_back(MakeColor(140 + id, Category::LensColorId, "eye_color", float(140 + id)));
      all.push_back(MakeSetting(150 + id, Category::FaceShape, "face_shape", id % 2 ? R"({"chin": 0})" : R"({"chin": 100})"));
      all.push_back(MakeColor(160 + id, Category::SkinTone, "skin_color", float(160 + id)));
      all.push_back(MakeMovement(190 + id, Category::PoseId, "Bip01 L Clavicle"));
    }
    for (const auto& [layer, other] : {std::pair(1, 2), {1, 3}, {1, 1}, {2, 2}, {3, 3}, {5, 5}, {40, 40}})
      Displaces(layer, other), layer == other ? void() : Displaces(other, layer);
  }

  std::size_t Draw(std::size_t count) { return std::size_t(random() % count); }

  void Change() {
    switch (Draw(8)) {
      case 0: manager.Undo(); break;
      case 1: manager.Redo(); break;
      case 2: {
        Products outfit;
        for (int n = 0; n < 4; ++n) outfit.push_back(all[Draw(all.size())]);
        manager.WearProduct(outfit, {}, {}, Draw(2) == 0);
        break;
      }
      case 3: case 4:
        if (!late.empty()) late[Draw(late.size())]();  // it stays there, and may come again
        break;
      default: manager.WearProduct(all[Draw(all.size())]);
    }
    engine.Step(0.01f);
  }

  // What can be seen is what the list says.
  void CheckLook() {
    std::size_t things = 0, lipsticks = 0;
    float eyes = ownEyes, chin = 0, skin = 1;
    for (const auto& worn : Girl().EquipmentController->GetEquippedItemsObjects()) {
      const int category = worn->Product->CategoryId, id = worn->Product->ProductId;
      const bool isThing = category <= Category::ShoesId;
      ASSERT_EQ(bool(worn->ozuRootComponent), isThing);
      things += isThing;
      lipsticks += category == Category::Lips;
      if (category == Category::LensColorId) eyes = float(id);
      if (category == Category::FaceShape) chin = id % 2 ? -50 : 50;
      if (category == Category::SkinTone) skin = float(id);
    }
    ASSERT_EQ(Girl().CharacterComponent->Assets.size(), things);
    ASSERT_EQ(AssetsInScene() - empty, things);
    ASSERT_EQ(AssetOzuManager::Instance()->SharedTextureCount(), int(things));
    ASSERT_LE(Girl().CharacterComponent->MaterialCustomizers.size(), lipsticks + 1);
    ASSERT_EQ(Face() != plain, lipsticks > 0);
    ASSERT_THAT((std::array{Part("eye_color_L").GetColor("_Color").r, Chin(), Part("body").GetColor("_Color").r}),
                ElementsAre(eyes, chin, skin));
  }
};

TEST_F(ThousandChanges, LeaveNothingBehind) {
  for (int i = 0; i < 1000; ++i) {
    Change();
    CheckLook();
    if (HasFatalFailure()) FAIL() << "after change " << i;
  }

  manager.Download = [](const std::string&, const auto& done, const auto&) { done(); };
  manager.WearProduct(Products{all[0], all[3], all[4], all[6]});
  const auto last = manager.GetEquippedItemIds();
  manager.UndoAll();
  EXPECT_THAT(manager.GetEquippedItemIds(), IsEmpty());
  while (manager.HasNextHistory()) manager.Redo();
  EXPECT_THAT(manager.GetEquippedItemIds(), UnorderedElementsAreArray(last));
  engine.Step(0.01f);
  CheckLook();
  manager.WearProduct(Products{});
  engine.Step(0.01f);
  EXPECT_EQ(AssetsInScene(), empty);
  EXPECT_EQ(AssetOzuManager::Instance()->SharedTextureCount(), 0);
  EXPECT_EQ(Face(), plain);
}
