#pragma once
#include "server/contests/ContestCalendar.h"

struct Call;
struct World;

DateTime ContestsBeganAt(World& world);  // when they were first asked for

// The contests as one call sees them: at its moment, and in its language.
class Contests {
 public:
  Contests(const Call& call, World& world);

  std::optional<RunningContest> Find(int number) const;
  std::optional<RunningContest> FindPlanned(int number) const { return calendar_.Find(number); }  // as if none ended early
  std::vector<RunningContest> Recent() const;                        // all that aren't finished, and some that are
  std::vector<RunningContest> Finished(int index, int count) const;  // the newest first

 private:
  void EndEarly(RunningContest& running) const;

  World& world_;
  const DateTime now_ = DateTime::Now();
  const ContestCalendar calendar_;
};
