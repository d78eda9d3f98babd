#pragma once
#include "platform/RewardedFilms.h"

// Films of our own, always at hand. The game has the screen for them.
class HouseFilms : public RewardedFilms {
 public:
  using Screen = std::function<void(const Showing& showing)>;
  static bool AreSeenOn(Screen screen) { return screen_ = std::move(screen), true; }

  void Start(Done ready) override { ready(); }
  void Load(Done loaded, Failed) override { loaded(); }
  void Show(const Showing& showing) override { screen_ ? screen_(showing) : showing.failed("There is no screen for films."); }
  void OnPaused(bool paused) override { isPaused_ = paused; }
  static bool IsPaused() { return isPaused_; }

 private:
  inline static Screen screen_;
  inline static bool isPaused_ = false;
};
