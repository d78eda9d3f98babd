#include "startup/GameStart.h"

#include "base/Format.h"
#include "data/AppDataService.h"
#include "engine/files/Folders.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/FontManager.h"
#include "shell/GameManager.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

void WarnThatNothingIsKept(const std::string& folder) {
  UIViewController::Instance().LoadView<PopupView>([folder](auto&, auto& popup) {
    popup.Init("Nothing can be saved", Format("The folder {0} can't be written to. What you do now will be lost.", folder), PopupButtonInfo{"Okay"});
  });
}

}  // namespace

void GameStart::Run() {
  if (const Folders& folders = Folders::Instance(); !folders.CanKeepFiles()) WarnThatNothingIsKept(folders.PersistentData);
  FetchSettings();
}

void GameStart::FetchSettings() {
  Service<FirebaseRemoteConfigService>()->Init(Weakly(this, [this](auto) { SetClock(); }));
}

void GameStart::SetClock() {
  NetworkManager::Instance()->GetToken([](auto, const auto&) {});  // nothing here has to wait for it
  TimeManager::Instance()->Init(Weakly(this, [this](auto, auto) { LoadCatalogue(); }));
}

void GameStart::LoadCatalogue() {
  const std::string name = Format("appdb/{0}/app.db", GameManager::DatabaseVersion());
  const auto retry = Weakly(this, [this] { Run(); });  // the settings, which name the version, may be missing too
  const bool wasThere = ResourcesManager::Exists(name);
  ResourcesManager::Instance()->Load(name, Weakly(this, [this, name, retry, wasThere](bool success) {
    if (success && OpenCatalogue(name)) return LoadTexts();
    if (success && wasThere) return LoadCatalogue();  // anew: the damaged one is gone
    GameManager::Instance()->ShowServerDown(retry);
  }));
}

// What can't be opened is deleted, or the server would say for ever that there is nothing newer.
bool GameStart::OpenCatalogue(const std::string& name) {
  if (!ResourcesManager::Exists(name)) return false;
  try {
    Service<AppDataService>() = std::make_shared<AppDataService>(ResourcesManager::GetLocalPath(name));
    return true;
  } catch (const std::exception& error) {
    LogException("opening " + name, error);
    ResourcesManager::Delete(name);
    return false;
  }
}

void GameStart::LoadTexts() {
  GameManager::Instance()->SetLanguageDB(language_, nullptr, Weakly(this, [this] {
    FontManager::Instance()->SetLanguage(language_.SystemLanguage);
    onReady_();
  }));
}
