#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "engine/files/Content.h"
#include "engine/loop/Engine.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/MainScene.h"
#include "startup/GameStart.h"
#include "tests/NewRegistry.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

class Start : public testing::Test {
 protected:
  Start() {
    std::filesystem::create_directories(content);
    std::filesystem::copy(ContentFile("../downloads/appdb"), content / "appdb", std::filesystem::copy_options::recursive);
    BuildInfo build;
    build.TokenUserName = "ann";
    build.TokenPassword = "secret";
    build.Endpoints.ACP_STORAGE_PATH = server.Url() + "kiv/source/";
    build.Endpoints.ACP_CONTEST_SERVER_PATH = server.Url() + "game/";
    build.Endpoints.TIME_URL = server.Url() + "game/time";
    BuildManager::SetInfo(build);
    UIViewController::Clear();
    BuildMainScene();
    start.Run();
  }
  ~Start() override { BuildManager::SetInfo({}); }

  bool RunUntil(const std::function<bool()>& isDone) {
    for (int i = 0; i < 5000 && !isDone(); ++i) {
      engine.Step(0.01f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return isDone();
  }
  static bool IsAsking() { return bool(UIViewController::Instance().GetView<PopupView>()); }

  const NewRegistry registry;
  const std::filesystem::path content = registry.folder / "content";
  GameServer server{{.Folder = registry.folder / "server", .Content = content, .UserName = "ann", .Password = "secret"}};
  Engine engine;
  bool isReady = false;
  GameStart start{LocalizationService::GetLanguageInfoByTag("en"), [this] { isReady = true; }};
};

}  // namespace

// The player is asked to try again. The start goes on when that popup closes, by whatever way.
TEST_F(Start, WaitsForTheCatalogue) {
  server.Faults().Set(Fault::Refuse, Faults::Always, "app.db");
  ASSERT_TRUE(RunUntil([&] { return isReady || IsAsking(); }));
  ASSERT_FALSE(isReady);
  server.Faults().Clear();
  UIViewController::Instance().CloseAllView<IPopupView>();
  EXPECT_TRUE(RunUntil([&] { return isReady; }));
  EXPECT_TRUE(Service<AppDataService>());
}

// The server would say for ever that there is nothing newer than the damaged ones.
TEST_F(Start, DownloadsDamagedDatabasesAnew) {
  for (const char* name : {"appdb/1/app.db", "appdb/1/en/language.db"}) WriteWholeFile(registry.folder / name, std::string(20'000, 'x'));
  ASSERT_TRUE(RunUntil([&] { return isReady || IsAsking(); }));
  EXPECT_TRUE(isReady);
}

TEST_F(Start, TakesNoEmptyFileForTexts) {
  const std::string name = "appdb/1/en/language.db";
  std::filesystem::resize_file(content / name, 0);
  ASSERT_TRUE(RunUntil([&] { return isReady || IsAsking(); }));
  EXPECT_FALSE(isReady);
  EXPECT_FALSE(exists(std::filesystem::path(registry.folder / name)));
}
