#pragma once
#include "events/films/EndlessVideoService.h"
#include "events/films/EndlessVideoTables.h"
#include "events/fund/GrowthFundController.h"
#include "events/stash/StylishStashService.h"
#include "events/treasure/EndlessTreasureService.h"
#include "events/treasure/EndlessTreasureTables.h"
#include "events/wheel/SpinWheelService.h"
#include "shell/TimeManager.h"
#include "tests/NewRegistry.h"
#include "tests/events/Published.h"
#include "tests/ui/RunningGame.h"

// A player who has dressed people for an evening, and whose game starts day after day with the events as they are published.
class PublishedEvents : public RunningGame {
 protected:
  PublishedEvents() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    player().SetUserLevel(4);
    player().SetJoinedFashionChallengeCount(6);
  }

  static void GoTo(DateTime evening) {
    TimeManager& clock = *TimeManager::Instance();
    clock.AddCurrentTimeTemp(int(std::ceil((evening - clock.CurrentTime()).TotalHours())));
  }
  void StartGame() {
    Make<SpinWheelService>().OnLoadJsonData(wheels_);
    Make<Pellida::EndlessTreasureEvent::EndlessTreasureService>().SetUp(cabinets_);
    Make<EndlessVideoService>().SetUp(reels_);
    Make<StylishStashService>().Setup(boxes_);
    box().EnableStylishStash = true;
    Make<GrowthFundController>().Initialize(fund_);
  }

  // All that she can have of it now; how many levels that were.
  static int Claim(Ladder& ladder) {
    int levels = 0;
    while (ladder.EarnReward(ladder.NextLevel())) ++levels;
    return levels;
  }
  static void WatchFilm(Ladder& ladder) {
    if (ladder.NextLevel() > 0) ladder.Unlock(ladder.NextLevel()), Claim(ladder);
  }

  static UserData& player() { return *Service<UserDataService>()->UserData; }
  static StylishStashService& box() { return *Service<StylishStashService>().Get(); }
  static const auto& openCabinets() {
    return Service<Pellida::EndlessTreasureEvent::EndlessTreasureService>()->EndlessTreasureTobeNotified();
  }
  static std::shared_ptr<Ladder> reel() {
    const auto& films = *Service<EndlessVideoService>().Get();
    return films.IsEnable() ? films.CurrentEndlessVideo : nullptr;
  }

  NewRegistry registry;

 private:
  template <class T>
  static T& Make() {
    Service<T>() = std::make_shared<T>();
    return *Service<T>().Get();
  }

  const SpinWheelTables wheels_ = Published<SpinWheelTables>("SpinWheel", "SPIN_WHEEL_VERSION");
  const Pellida::EndlessTreasureEvent::EndlessTreasureTables cabinets_ =
      Published<Pellida::EndlessTreasureEvent::EndlessTreasureTables>("EndlessTreasure", "EndlessTreasure_VERSION");
  const Pellida::EndlessVideoEvent::EndlessVideoTables reels_ =
      Published<Pellida::EndlessVideoEvent::EndlessVideoTables>("EndlessVideo", "EndlessVideo_VERSION");
  const StylishStashTables boxes_ = Published<StylishStashTables>("GemStash", "gem_stash_version");
  const GrowthFundTables fund_ = Published<GrowthFundTables>("GrowthFund", "growth_fund_version");
};
