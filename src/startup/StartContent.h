#pragma once
#include "base/OrderedMap.h"
#include "core/threading/TaskLoader.h"
#include "shell/GameManager.h"

// What an event has to fetch while the game starts, once the player is known:
//   static const StartContent wheel("DownloadSpinWheel", 9, 50, [](auto done) { Service<SpinWheelService>()->DownloadJson(done); });
// The start waits until "done" was called, but no longer than some seconds: what is late joins the game that runs already. A weight of 50
// is one of the larger tasks.
struct StartContent {
  static constexpr float MostSeconds = 2;
  int Id, Weight;
  std::function<void(const TaskLoader&)> Fetch;

  StartContent(std::string name, int id, int weight, std::function<void(std::function<void()> done)> fetch) : Id(id), Weight(weight) {
    Fetch = [name, fetch](const TaskLoader& loader) {
      const auto finish = [name, loader] { loader.FinishTask(name); };
      GameManager::Instance()->Delay(MostSeconds, finish);
      fetch(finish);
    };
    All().Add(name, *this);
  }

  static OrderedMap<std::string, StartContent>& All() {
    static OrderedMap<std::string, StartContent> all;
    return all;
  }
};
