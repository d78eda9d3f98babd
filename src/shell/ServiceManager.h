#pragma once
#include <functional>

#include "base/SharedPlace.h"

// The one instance of every service, made at the first question:
//   Service<StatisticsService>()->LogEvent("startChallenge");
// Those that need a database or the player's record are put in later, by the start of the game; until then they are none:
//   Service<UserDataService>() = player;
//   if (const auto player = Service<UserDataService>().Get()) ...
// Any thread may ask.
class ServiceManager {
 public:
  template <class T> static SharedPlace<T>& Get();
  static void Clear();  // the next question makes all of them anew

  // Says how the first services are made. A program without that list has only the services that it puts in itself.
  static bool BeginWith(std::function<void()> create);

 private:
  static void MakeFirstServices();
  static bool Remember(void (*forget)());
};

template <class T>
SharedPlace<T>& ServiceManager::Get() {
  static SharedPlace<T>& place = *new SharedPlace<T>;  // never freed: a worker may be asking until the very end
  static const bool isKnown [[maybe_unused]] = Remember([] { place = nullptr; });
  MakeFirstServices();
  return place;
}

template <class T>
SharedPlace<T>& Service() { return ServiceManager::Get<T>(); }
