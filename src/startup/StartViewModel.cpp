#include "startup/StartViewModel.h"

#include "core/extensions/StringExtensions.h"
#include "data/GlobalNamingText.h"
#include "engine/loop/Engine.h"
#include "platform/Address.h"
#include "player/SaveFolder.h"
#include "player/UserPreferenceService.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/NetworkManager.h"
#include "shell/ServiceManager.h"
#include "shell/SpawnPool.h"
#include "shell/StatisticsService.h"
#include "startup/StartContent.h"
#include "startup/StartView.h"
#include "ui/UIViewController.h"

using Funnel = StatisticsService::LoadFunnel;
using Setting = FirebaseRemoteConfigService::Tag;

namespace {

constexpr int MostTokenRequests = 3, MostSecondsWithoutToken = 20, SecondsBetweenLooks = 15;

std::string ValueOf(Setting setting) { return Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(setting); }

}  // namespace

void StartViewModel::Init(std::string userId) {
  isSignedIn_ = true;
  userId_ = std::move(userId);
}

// The table

template <auto Body>
void StartViewModel::Add(std::string name, int id, int weight, std::vector<std::string> dependOn) {
  const auto run = Weakly(this, [this](const TaskLoader& loader) { (this->*Body)(loader); });
  loadTaskDic_.Add(std::move(name), {id, run, Decimal(weight) / 1000, std::move(dependOn)});
}

void StartViewModel::OnViewShowing() {
  loadingImagePath_ = LoadingPicture::Name;
  Add<&StartViewModel::GetTimeAction>("GetTime", 4, 25, {});
  Add<&StartViewModel::GetToken>("GetToken", 14, 50, {"GetTime"});
  Add<&StartViewModel::GetConfigFile>("GetConfigFile", 5, 50, {"GetTime"});
  Add<&StartViewModel::DownloadAppDB>("DownloadAppDB", 10, 50, {"GetConfigFile"});
  Add<&StartViewModel::PreLoadOzu>("PreLoadOzu", 12, 50, {"DownloadAppDB", "CopyInitialBundle"});
  Add<&StartViewModel::DownloadLanguageDB>("DownloadLanguageDB", 11, 50, {"GetConfigFile"});
  Add<&StartViewModel::CopyInitialBundle>("CopyInitialBundle", 1, 25, {"GetConfigFile"});
  Add<&StartViewModel::DecompressInitialBundle>("DecompressInitialBundle", 2, 25, {"CopyInitialBundle"});
  Add<&StartViewModel::DeleteInitialZip>("DeleteInitialZip", 3, 25, {"DecompressInitialBundle"});
  Add<&StartViewModel::UserLogIn>("UserLogIn", 13, 50, {"GetTime", "GetToken", "DownloadAppDB"});  // the cloud wants the token, too
  for (const auto& [name, content] : StartContent::All())
    loadTaskDic_.Add(name, {content.Id, content.Fetch, Decimal(content.Weight) / 1000, {"UserLogIn", "GetConfigFile"}});
  SpawnPool::CachObjects({"HUDView", "ContestView", "DressupView", "ProductStoreElementView"}, loadTaskDic_, Decimal(4) / 1000);
}

void StartViewModel::Finish(const TaskLoader& loader, std::string name, std::string_view funnel) {
  loader.FinishTask(std::move(name));
  if (!funnel.empty()) Service<StatisticsService>()->LogEvent(funnel);
}

void StartViewModel::GetTimeAction(const TaskLoader& loader) {
  TimeManager::Instance()->Init(Weakly(this, [this, loader](TimeProvider provider, DateTime) {
    if (provider == TimeProvider::NETWORK) Finish(loader, "GetTime", Funnel::GET_TIME);
    else ShowNoNetworkPopup();
  }));
}

void StartViewModel::GetToken(const TaskLoader& loader) {
  isWaitingForToken_ = true;
  ++tokenRequests_;
  NetworkManager::Instance()->GetToken(Weakly(this, [this, loader](NetworkStatus status, const std::string&) {
    Service<StatisticsService>()->LogEvent(Funnel::GET_TOKEN);
    isWaitingForToken_ = false;
    if (status == NetworkStatus::SUCCESS) return loader.FinishTask("GetToken");
    if (tokenRequests_ == MostTokenRequests) return ShowNoNetworkPopup();
    GameManager::Instance()->Delay(1, Weakly(this, [this, loader] { GetToken(loader); }));
  }));
}

// What the makers say about this version, before anything is downloaded for it.
void StartViewModel::GetConfigFile(const TaskLoader& loader) {
  GameManager::Log("Start GetConfig");
  using Status = FirebaseRemoteConfigService::LastFetchStatus;
  Service<FirebaseRemoteConfigService>()->Init(Weakly(this, [this, loader](Status status) {
    if (status != Status::Success) return LogError(Format("fail get config: {0}", status)), ShowNoNetworkPopup();
    if (ValueOf(Setting::IS_MAINTENANCE) == "1") return ShowServerDownPopup();
    const int oldest = StringExtensions::IntParseFast(ValueOf(Setting::MINIMUM_APP_VERSION_CODE));
    if (BuildManager::Info().BundleVersionCode < oldest) return ShowOutdatedPopup();
    const std::string stored = FirebaseRemoteConfigService::GetMapperValueByTag(Setting::REQUIRED_APP_DB_VERSION);
    needDownloadAppDB_ = GameManager::DatabaseVersion() != Service<UserPreferenceService>()->GetString(stored);
    Finish(loader, "GetConfigFile", Funnel::GET_CONFIG_FILE);
  }));
}

void StartViewModel::EnterGame() {
  try {
    OnGameLoaded();
  } catch (const std::exception& error) {
    LogException("entering the game", error);
    ShowNoNetworkPopup();
  }
}

// Problems

void StartViewModel::OnViewUpdate() {
  BaseViewModel::OnViewUpdate();
  if (UIViewController::Instance().GetView<IPopupView>()) return;  // the player is being asked something
  if (problem_) ShowProblem();  // another popup has taken its place
  else if (isWaitingForToken_ && ++secondsWithoutToken_ >= MostSecondsWithoutToken) ShowNoNetworkPopup();
  else if (++seconds_ % SecondsBetweenLooks == 0 && !HasRoom()) ShowNoNetworkPopup();
}

void StartViewModel::Report(Problem problem) {
  if (problem_) return;
  problem_ = std::move(problem);
  ShowProblem();
}

void StartViewModel::ShowProblem() {
  const auto answered = Weakly(this, [this, action = problem_->action](PopupViewModel&) {
    problem_.reset();
    action();
  });
  UIViewController::Instance().LoadView<PopupView>([problem = *problem_, answered](auto&, auto& popup) {
    popup.Init(problem.title, problem.body, PopupButtonInfo{problem.button, answered});
  });
}

static std::string Words(std::string_view tag, std::string_view english) { return GlobalNamingText::InUse()->Read(tag, english); }

void StartViewModel::ReportFailure(std::string title, std::string body, std::string button) {
  Reason reason = OrNoRoom({std::move(title), std::move(body)});
  Report({std::move(reason.Title), std::move(reason.Body), std::move(button), [this] { StartAgain(); }});
}

void StartViewModel::ShowNoNetworkPopup() {
  ReportFailure(Words("Network", "Network"), Words("NotOnline", "\nFailed to connect.\n Please make sure you're online\n"),
                Words("RetryCaption", "Retry"));
}

void StartViewModel::ShowServerDownPopup() {
  ReportFailure(Words("ServerDown", "Server Down"), Words("Maintenance", "The game is under Maintenance.\n Please try again later."),
                Words("Okay", "Okay"));
}

void StartViewModel::ShowOutdatedPopup() {
  const std::string news = Words("NewUpdate", "The game has new update.\n Please update to latest version.");
  Report({Words("Warning", "Warning"), news, Words("Okay", "Okay"), [] {
    if (BuildManager::Info().IsDevelopmentEnvironment) return;
    OpenAddress(BuildManager::Info().StorePage);
    Engine::Instance().Quit();
  }});
}

// On a new screen with a new table, for the same player.
void StartViewModel::StartAgain() {
  const auto init = [id = userId_](auto&, auto& start) { start.Init(id); };
  UIViewController::Instance().CloseAllView<StartView>();
  UIViewController::Instance().LoadView<StartView>(init);
}
