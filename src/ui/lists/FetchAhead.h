#pragma once
#include "base/Ref.h"

// Brings more entries before the player has seen the last one. It asks for one page at a time, and no more once an answer
// had nothing new.
class FetchAhead {
 public:
  // Whether fewer entries wait below the last one in view than should. A capacity below zero is no limit.
  static bool IsShort(int count, int lastInView, int ahead, int capacity) {
    return count - (lastInView + 1) < ahead && (capacity < 0 || count < capacity);
  }

  // The list shows something else now. What comes for the one before is dropped.
  void Restart() { ++turn_, isFetching_ = hasAll_ = false; }

  // ask(completed) hands its answer to completed, now or later; take(answer) says whether anything in it was new.
  template <class Ask, class Take>
  void Run(Mortal* list, const Ask& ask, Take take) {
    if (isFetching_ || hasAll_) return;
    isFetching_ = true;
    ask(Weakly(list, [this, turn = turn_, take](const auto& answer) {
      if (turn != turn_) return;
      isFetching_ = false;
      hasAll_ = !take(answer);
    }));
  }

 private:
  int turn_ = 0;
  bool isFetching_ = false, hasAll_ = false;
};
