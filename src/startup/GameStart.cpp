#include "startup/GameStart.h"

#include "base/Format.h"
#include "data/AppDataService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/FontManager.h"
#include "shell/GameManager.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

void GameStart::FetchSettings() {
  ServiceManager::Instance().FirebaseRemoteConfigService->Init(Weakly(this, [this](auto) { SetClock(); }));
}

void GameStart::SetClock() {
  NetworkManager::Instance()->GetToken([](auto, const auto&) {});  // nothing here has to wait for it
  TimeManager::Instance()->Init(Weakly(this, [this](auto, auto) { LoadCatalogue(); }));
}

void GameStart::LoadCatalogue() {
  const std::string name = Format("appdb/{0}/app.db", GameManager::DatabaseVersion());
  const auto retry = Weakly(this, [this] { Run(); });  // the settings, which name the version, may be missing too
  ResourcesManager::Instance()->Load(name, Weakly(this, [this, name, retry](bool success) {
    if (!success || !ResourcesManager::Exists(name)) return GameManager::Instance()->ShowServerDown(retry);
    ServiceManager::Instance().AppDataService = std::make_shared<AppDataService>(ResourcesManager::GetLocalPath(name));
    LoadTexts();
  }));
}

void GameStart::LoadTexts() {
  GameManager::Instance()->SetLanguageDB(language_, nullptr, Weakly(this, [this] {
    FontManager::Instance()->SetLanguage(language_.SystemLanguage);
    onReady_();
  }));
}
