#include "events/wheel/SampleWheel.h"

#include <span>

#include "events/wheel/SpinWheelService.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

void PutSampleWheel(std::size_t panels) {
  SpinWheelTables tables;
  constexpr int Amounts[] = {100, 150, 200, 3, 1, 300, 5, 500, 250, 10, 2, 400};
  for (const int amount : std::span(Amounts).first(panels)) {
    const RewardType type = amount > 50 ? RewardType::Coin : amount > 1 ? RewardType::Gem : RewardType::Ticket;
    for (const int tier : {SpinWheelService::FreeTier, SpinWheelService::VideoTier})
      tables.SpinWheelTierContent.push_back({.TierLevel = tier, .RewardTypeId = int(type), .Amount = amount});
  }
  Service<SpinWheelService>() = std::make_shared<SpinWheelService>();
  Service<SpinWheelService>()->OnLoadJsonData(tables);
  if (!Service<SpinWheelService>()->CanShowDailyWheelPanel())
    Service<UserDataService>()->AddToSpinWheelCount(SpinWheelService::FreeTier, 1);
}
