#pragma once
#include <functional>
#include <string>

// Short films that a player watches for a reward. Answers may come from any thread.
class RewardedFilms {
 public:
  using Done = std::function<void()>;
  using Failed = std::function<void(const std::string& reason)>;
  struct Showing {
    Done earned;  // it was watched to the end
    Done closed;  // afterwards, or earlier by a player who has seen enough
    Failed failed;  // nothing was seen
  };

  virtual ~RewardedFilms() = default;
  virtual void Start(Done ready) = 0;  // once; asks the player for whatever must be allowed, and starts without it
  virtual void Load(Done loaded, Failed failed) = 0;
  virtual void Show(const Showing& showing) = 0;  // the one that was loaded; each is shown once
  virtual void OnPaused(bool /*paused*/) {}       // nobody sees the game, so a film waits
};
