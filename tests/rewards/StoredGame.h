#pragma once
#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "tests/NewRegistry.h"
#include "tests/player/TreeInMemory.h"
#include "tests/ui/RunningGame.h"

// A player whose record is stored, so that her game can be killed.
class StoredGame : public RunningGame {
 protected:
  virtual void Fill() = 0;  // what she has at the beginning

  void Start() {
    cloud = std::make_shared<TreeInMemory>();
    Load();
    Fill();
    Player().Save(true);
    engine.Step(0);
  }

  // The same evening again and again: first it is ended before anything has been saved, and each time one update later.
  void KillAtAnyMoment(const std::function<void()>& evening, const std::function<void()>& check) {
    bool isWhole = false;
    for (int most = 0; !isWhole && !HasFailure(); ++most) {
      Start();
      cloud->updates = 0, cloud->mostUpdates = most;
      evening();
      engine.Step(0);
      isWhole = cloud->updates <= most;
      Load();
      SCOPED_TRACE(most);
      check();
    }
  }

  NewRegistry registry;
  std::shared_ptr<TreeInMemory> cloud;

 private:
  void Load() {
    Service<FirebaseDatabaseService>() = std::make_shared<FirebaseDatabaseService>(cloud);
    Service<FirebaseDatabaseService>()->GetUserData("player", [](auto, const auto& player) {
      Service<::UserDataService>() = std::make_shared<::UserDataService>(player);
    });
  }
};
