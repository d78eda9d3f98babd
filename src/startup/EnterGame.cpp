#include "avatar/CharacterManager.h"
#include "challenges/BattleService.h"
#include "challenges/CareerService.h"
#include "challenges/RequestService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "startup/StartViewModel.h"
#include "ui/UIViewController.h"

void StartViewModel::OnGameLoaded() {
  Service<CareerService>() = std::make_shared<CareerService>();
  Service<RequestService>() = std::make_shared<RequestService>();
  Service<BattleService>() = std::make_shared<BattleService>();
  if (OpenGame) OpenGame();
  UIViewController::Instance().CloseView(this, true);
  Service<StatisticsService>()->LogEvent(StatisticsService::LoadFunnel::GAME_LOADED);
}
