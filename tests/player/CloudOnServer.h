#pragma once
#include <unistd.h>

#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/NetworkManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

// A player whose record lies on a game server of this test.
struct CloudOnServer : RunningGame {
  NewRegistry registry;
  GameServer server{{.Folder = registry.folder / "server", .UserName = "atelier", .Password = "of this test"}};
  NetworkManager& network = *NetworkManager::Instance();

  CloudOnServer() {
    BuildInfo build;
    build.ContestServerLocation = LoadLocation::ACP;
    build.Endpoints.ACP_CONTEST_SERVER_PATH = server.Url() + "game/";
    build.TokenUserName = "atelier", build.TokenPassword = "of this test";
    BuildManager::SetInfo(build);
    network.GetToken([](auto, const auto&) {});
    WaitUntil([&] { return !network.Token.empty(); });
  }
  void WaitUntil(const std::function<bool()>& isDone, float frame = 0) {
    for (int i = 0; i < 20000 && !isDone(); ++i) engine.Step(frame), usleep(500);
    ASSERT_TRUE(isDone());
  }
  // As the game does when it starts. Whoever hasn't read a record may not change it.
  std::shared_ptr<UserDataService> Begin() {
    Service<FirebaseDatabaseService>() = std::make_shared<FirebaseDatabaseService>();
    std::shared_ptr<UserData> loaded;
    Service<FirebaseDatabaseService>()->GetUserData("player", [&](auto, const auto& player) { loaded = player; });
    WaitUntil([&] { return loaded != nullptr; });
    return std::make_shared<UserDataService>(loaded);
  }
  std::shared_ptr<UserDataService> Load() {
    const auto player = Begin();
    Service<FirebaseDatabaseService>() = nullptr;
    return player;
  }
};
