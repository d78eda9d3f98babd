#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "engine/data/Picture.h"
#include "engine/data/Texture.h"
#include "engine/files/Folders.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"
#include "engine/ui/Template.h"
#include "formats/imaging/PvrWriter.h"
#include "server/GameServer.h"
#include "shell/ResourcesManager.h"
#include "tests/RunUntil.h"
#include "tests/TemporaryFolder.h"
#include "ui/BindingManager.h"

class Pictures : public testing::Test {
 protected:
  Pictures() {
    Folders::Instance().PersistentData = folder / "game";
    manager.SourcePath = server.Url() + "kiv/source/";
    Publish("Images/hat.png", PngOf(4));
    Publish("Images/bag.png", PngOf(8));
    Publish("Images/scarf.pvr", TextOf(Tovani::Imaging::WritePvr(Picture(8, 8))));
    Publish("Images/torn.pvr", "PVR\x03 and no more");
  }
  static std::string TextOf(const Bytes& bytes) { return {bytes.begin(), bytes.end()}; }
  static std::string PngOf(int size) { return TextOf(EncodePng(Picture(size, size))); }
  void Publish(const std::string& name, std::string_view content) { WriteWholeFile(folder / "server/content" / name, content); }
  bool RunUntil(const std::function<bool()>& isSo) { return ::RunUntil(engine, isSo); }

  TemporaryFolder folder;
  Engine engine;
  GameServer server{{.Folder = folder / "server"}};
  ResourcesManager& manager = engine.Scene().AddChild("Resources").Add<ResourcesManager>();
  Image& image = engine.Scene().AddChild("image").Add<Image>();
  RawImage& raw = engine.Scene().AddChild("raw").Add<RawImage>();
  ImageBindAction binding;
};

TEST_F(Pictures, OnlyTheLastWishIsShown) {
  binding.OnImageLoaded = [&](Image& one) { one.Radius = 5; };
  binding.OnValueChanged(image, "Images/hat.png");
  binding.OnValueChanged(image, "Images/bag.png");
  EXPECT_EQ(image.Color.a, 0);
  RunUntil([&] { return image.Sprite != nullptr; });
  RunUntil([&] { return manager.DownloadList().empty(); });
  EXPECT_EQ(image.Sprite->Area.width, 8);
  EXPECT_EQ(image.Color.a, 1);
  EXPECT_EQ(image.Radius, 5);
  binding.OnValueChanged(image, "Images/bag.png");  // now it is here, and only has to be decoded
  RunUntil([&] { return image.Color.a == 1; });
  EXPECT_EQ(image.Color.a, 1);
}

TEST_F(Pictures, ManyAppearAFewInEachFrame) {
  std::vector<RawImage*> shelf;
  for (int i = 0; i < 10; ++i) {
    const std::string name = "Images/" + std::to_string(i) + ".png";
    ResourcesManager::CreateMemoryStream(name, EncodePng(Picture(400, 400)));
    shelf.push_back(&engine.Scene().AddChild("thumbnail").Add<RawImage>());
    RawImageBindAction().OnValueChanged(*shelf.back(), name);
  }
  TaskPool::Shared().Drain();
  const auto shown = [&] { return std::ranges::count_if(shelf, [](const auto* one) { return one->Texture != nullptr; }); };
  for (int i = 0; i < 10; ++i) {
    EXPECT_EQ(shown(), i);
    engine.Step(0.016f);
  }
  EXPECT_EQ(shown(), 10);
}

TEST_F(Pictures, AReusedWidgetForgetsWhatItWaitedFor) {
  binding.TargetAtlas = Templates::Sprites();
  binding.OnValueChanged(image, "Images/hat.png");
  binding.OnValueChanged(image, "gem");
  RawImageBindAction().OnValueChanged(raw, "Images/hat.png");
  RawImageBindAction::OnUnRegister(raw);
  for (int i = 0; i < 100; ++i) {
    engine.Step(0.001f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(image.Sprite->Name, "gem");
  EXPECT_EQ(image.Color.a, 1);
  EXPECT_FALSE(raw.Texture);
}

TEST_F(Pictures, NobodyWaitsForOneThatIsMissing) {
  int ended = 0;
  binding.OnImageLoaded = [](Image&) { ADD_FAILURE() << "there is none"; };
  binding.OnValueChanged(image, "Images/lost.png", [&] { ++ended; });
  RawImageBindAction().OnValueChanged(raw, "Images/lost too.png", [&] { ++ended; });
  RunUntil([&] { return ended == 2; });
  EXPECT_EQ(ended, 2);
  EXPECT_EQ(image.Color.a, 0);
  EXPECT_EQ(raw.Color.a, 0);
  binding.TargetAtlas = Templates::Sprites();
  binding.OnValueChanged(image, "gem");
  EXPECT_EQ(image.Color.a, 1) << "what comes after it is seen";
}

TEST_F(Pictures, RawImagesShowFilesOnly) {
  const RawImageBindAction rawBinding;
  rawBinding.OnValueChanged(raw, "Images/hat.png");
  RunUntil([&] { return raw.Texture != nullptr; });
  const auto hat = raw.Texture;
  rawBinding.OnValueChanged(raw, "Images/hat.png");
  EXPECT_EQ(raw.Texture, hat);
  rawBinding.OnValueChanged(raw, "Images/scarf.pvr");
  RunUntil([&] { return raw.Texture != nullptr; });
  EXPECT_EQ(raw.Texture->Width(), 8);
  rawBinding.OnValueChanged(raw, "gem");
  EXPECT_FALSE(raw.Texture);

  ResourcesManager::CreateMemoryStream("Images/hat.png", Bytes(9));
  rawBinding.OnValueChanged(raw, "Images/hat.png");
  RunUntil([&] { return raw.Texture != nullptr; });
  EXPECT_TRUE(raw.Texture) << "a damaged copy gives way to a fresh one";

  bool isShown = false;
  rawBinding.OnValueChanged(raw, "Images/torn.pvr", [&] { isShown = true; });
  RunUntil([&] { return isShown; });
  EXPECT_FALSE(raw.Texture);
  EXPECT_FALSE(manager.Exists("Images/torn.pvr"));
}
