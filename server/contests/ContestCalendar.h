#pragma once
#include <optional>

#include "messages/Contests.h"
#include "server/contests/ContestTemplates.h"

// A contest of the server: what its template says, with a number and dates of its own.
struct RunningContest {
  Tovani::KIV::DB::Stored::Contest Contest;
  const ContestTemplate* Template = nullptr;
  ContestStatus Status = ContestStatus::NONE;

  void SetStatusAt(DateTime now);
};

// Two contests open every midnight: one for a day, and one for three days, which is about make-up every third time. Their numbers
// say all about them, so nothing is stored, those of long ago are known too, and no number comes back. On the day on which they are
// first asked for those are open with which the catalogue begins: the others come when these have been seen.
class ContestCalendar {
 public:
  ContestCalendar(const ContestTemplates::OfType& templates, DateTime now, DateTime began)
      : templates_(templates), now_(now), began_(began) {}

  static constexpr int First = 135;
  int Last() const;  // of tomorrow's
  std::optional<RunningContest> Find(int number) const;

 private:
  const ContestTemplate* InTurn(std::string_view type, int turn) const;

  const ContestTemplates::OfType& templates_;
  const DateTime now_, began_;
};
