#include "avatar/CharacterManager.h"
#include "avatar/ReadyToShow.h"
#include "challenges/BattleService.h"
#include "challenges/CareerService.h"
#include "challenges/RequestService.h"
#include "contest/ContestService.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/GameManager.h"
#include "shell/MobileNotificationService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "startup/HUDView.h"
#include "startup/StartViewModel.h"
#include "ui/UIViewController.h"

namespace {

constexpr int MinutesOfFunnel = 10;

// An earlier version gave players products that are no longer theirs.
void TakeBackPresets(UserDataService& player) {
  constexpr std::string_view IsDone = "PresetProductRestoreCheck";
  constexpr int First = 20056, Last = 20369;
  const auto preferences = Service<UserPreferenceService>().Get();
  if (preferences->GetBool(IsDone)) return;
  std::vector<int> ids;
  for (int id = First; id <= Last; ++id) ids.push_back(id);
  player.RemoveFromOwnedItem(ids);
  preferences->SetBool(IsDone, true);
}

void RemindOfContests() {
  GameManager::Instance()->AddOnAppcationPauseAction("Notification", [] {
    const auto notifications = Service<MobileNotificationService>().Get();
    notifications->DisableAllNotifications();
    notifications->ReScheduleAllNotification();
  });
}

double MinutesSinceFirstLogIn(const UserData& player) {
  return (TimeManager::Instance()->CurrentTime() - player.FirstLogInDate()).TotalMinutes();
}

// How long a new player stays.
void CountFirstMinutes(UserDataService& player) {
  if (MinutesSinceFirstLogIn(*player.UserData) > MinutesOfFunnel) return;
  GameManager::Instance()->AddOnGameTick(
      &player, [&player] { player.LogFirstStat(Format("TenMinsFunnel_{0}", int(MinutesSinceFirstLogIn(*player.UserData)))); });
}

}  // namespace

void StartViewModel::OnGameLoaded() {
  const auto player = Service<::UserDataService>().Get();
  Service<ContestService>() = std::make_shared<ContestService>();
  Service<CareerService>() = std::make_shared<CareerService>();
  Service<RequestService>() = std::make_shared<RequestService>();
  Service<BattleService>() = std::make_shared<BattleService>();
  MainThread::Post([player] {
    At<GameMoment::GameBegins>::Run();
    RemindOfContests();
    CountFirstMinutes(*player);
  });
  TakeBackPresets(*player);
  if (OpenGame) OpenGame();
  else UIViewController::Instance().LoadView<HUDView>();
  UIViewController::Instance().CloseView(this, true);
  CharacterManager::Instance()->ShowCharacter(false);
  GameManager::Instance()->StartRoutine(MakeReadyToShow(CharacterManager::Instance()->MainCharacter()));
  CharacterManager::Instance()->SetDefaultItems();
  Service<StatisticsService>()->LogEvent(StatisticsService::LoadFunnel::GAME_LOADED);
  player->LogFirstStat("NewUserGameLoaded");
}
