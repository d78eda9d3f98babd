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
  void CountNew(std::function<void(int count)> callBack);

 private:
  void Keep(const std::vector<std::shared_ptr<Tovani::KIV::DB::Contest>>& contests, std::ptrdiff_t place);  // that aren't known yet

  Items known_;
};
