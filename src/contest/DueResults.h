#pragma once
#include "base/DateTime.h"
#include "base/Ref.h"
#include "inbox/InBoxObject.h"

// Results come while the player plays: they are asked for as soon as one is due, and whenever she looks where they would be.
class DueResults : public Mortal {
 public:
  DueResults();

  // The letter with the result of a contest or of a stage that nobody has read yet, or none.
  static std::shared_ptr<InBoxObject> Unread(int contestId, int careerId);
  static bool Open(int contestId, int careerId);  // false when there is none

 private:
  void OnGameTick();
  void Ask();
  bool IsAnyDue(DateTime now) const;

  DateTime askedAt_;
};
