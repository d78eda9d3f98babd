#include <filesystem>

#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "data/PopupTag.h"
#include "data/db/Popup.h"
#include "player/SaveFolder.h"
#include "player/UserPreferenceService.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/FirebaseStorageService.h"
#include "shell/GameManager.h"
#include "shell/ProjectPath.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

using Tag = FirebaseRemoteConfigService::Tag;

}  // namespace

std::string GameManager::DatabaseVersion() {
  const Tag tag = UseDevelopmentAppDb ? Tag::DEVELOPMENT_APP_DB_VERSION
                  : CheatMode         ? Tag::PRERELEASE_APP_DB_VERSION
                                      : Tag::REQUIRED_APP_DB_VERSION;
  return Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(tag);
}

void GameManager::LoadDatabase(const std::string& name, const DownloadState& downloadState, const std::function<void(bool)>& done) {
  const LoadLocation location = BuildManager::Info().LoadLocation;
  if (location != LoadLocation::FIREBASE && location != LoadLocation::FIREBASE_TEST) {
    ResourcesManager::Instance()->Load(name, done, [downloadState](const std::string&, std::int64_t received, std::int64_t total) {
      if (downloadState) downloadState(received, total);
    });
  } else if (ResourcesManager::Exists(name)) {
    done(true);
  } else {
    Service<FirebaseStorageService>()->Download(name, ResourcesManager::GetLocalPath(name), downloadState,
                                                [done](const std::string& error) { done(error.empty()); });
  }
}

void GameManager::SetLanguageDB(const LanguageInfo& languageInfo, DownloadState downloadState, Done onCompleted, Done onMissed) {
  const std::string name = Format("appdb/{0}/{1}/language.db", DatabaseVersion(), languageInfo.Tag);
  const std::string localPath = ProjectPath::SAVE_PATH() + name;
  // After a full disk or an empty answer the file isn't there, though it was loaded. Opening it would make an empty one.
  const bool wasThere = std::filesystem::exists(localPath);
  const std::function<void(bool)> done = Weakly(this, [=, this](bool success) {
    if (!success || !std::filesystem::exists(localPath)) return ShowServerDown(onMissed);
    if (TrySetupLanguageDB(languageInfo, localPath)) return onCompleted ? onCompleted() : void();
    if (wasThere) SetLanguageDB(languageInfo, downloadState, onCompleted, onMissed);  // anew: the damaged one is gone
    else ShowServerDown(onMissed);
  });
  LoadDatabase(name, downloadState, done);
}

void GameManager::SetupLanguageDB(const LanguageInfo& languageInfo, const std::string& dbPath) {
  Service<LocalizationService>() = std::make_shared<LocalizationService>(dbPath);
  Safely("remembering the language", [&] {  // there may be no room for it
    Service<UserPreferenceService>()->SetString(FirebaseRemoteConfigService::GetMapperValueByTag(Tag::SELECTED_LANGUAGE), languageInfo.Tag);
  });
}

// A damaged file is deleted, so that the next try downloads it.
bool GameManager::TrySetupLanguageDB(const LanguageInfo& languageInfo, const std::string& dbPath) {
  try {
    if (std::filesystem::is_empty(dbPath)) throw std::runtime_error("nothing is in it");
    SetupLanguageDB(languageInfo, dbPath);
    return true;
  } catch (const std::exception& error) {
    LogException("opening " + dbPath, error);
    std::filesystem::remove(dbPath);
    return false;
  }
}

// The texts for this come from the databases that may just be what is missing.
void GameManager::ShowServerDown(Done onClosed) {
  const auto catalogue = Service<AppDataService>().Get();
  const auto row = catalogue && Service<LocalizationService>() ? catalogue->GetPopup(PopupTag::PopupServerDown) : nullptr;
  UIViewController::Instance().LoadView<PopupView>([=, texts = GlobalNamingText::InUse()](auto&, auto& popup) {
    const Reason away{texts->Read("NetworkError", "Network Error"), texts->Read("FailedToConnect", "Failed to connect.\n .")};
    const Reason reason = OrNoRoom(row ? Reason{row->Title(), row->Text()} : away);
    popup.Init(reason.Title, reason.Body, PopupButtonInfo{row ? row->ButtonText() : texts->Read("Reconnect", "Reconnect")});
    popup.OnClosed += onClosed;  // also when another network error closes it
  });
}
