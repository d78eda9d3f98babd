#include "tests/play/LocalServer.h"

#include "engine/files/Content.h"
#include "platform/Platform.h"
#include "platform/ServerAccounts.h"
#include "server/Account.h"
#include "shell/BuildManager.h"

LocalServer::LocalServer()
    : server_({.Folder = registry_.folder / "server", .Content = ContentFile("../downloads"), .Cloud = ContentFile("../downloads"),
               .UserName = "atelier", .Password = "of this test", .ContestMinutes = 0, .Rank = 3}) {
  const auto account = registry_.folder / "server/server.json";
  WriteAccount(account, {.url = server_.Url(), .username = "atelier", .password = "of this test"});
  BuildManager::SetInfo(BuildInfo::Load(ContentFile("build.json"), account));
  const PlatformSettings& services = BuildManager::Info().OutsideServices;
  Platform::Use(services);
  Platform::Instance().Accounts = std::make_shared<ServerAccounts>(services.GameServer);  // those of another evening know another server
}
