#pragma once
#include "startup/HomeElementView.h"

// The contests that are over, the newest first, as far as the player has read. They stay for the whole run of the game.
class FinishedContests : public Mortal {
 public:
  using Items = HomeListAdapter::Items;

  // Hands over those that follow so many; none when there are no more.
  void Fetch(int after, std::function<void(const Items& more)> callBack);
  bool IsEmpty() const { return known_.empty(); }

  // How many have ended since the last question.
  static void CountNew(std::function<void(int count)> callBack);

 private:
  Items known_;
};
