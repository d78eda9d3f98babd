#include "server/contests/Contests.h"

#include <algorithm>

#include "server/Call.h"
#include "server/GameServer.h"

// One statement, since another server may be noting the same. Those who entered before this was noted keep the contests that they know.
DateTime ContestsBeganAt(World& world) {
  constexpr auto find = "select min(began) from contests_began";
  constexpr auto note = "insert into contests_began (began) select ifnull((select min(entered) from contest_entries), ?) "
                        "where not exists (select 1 from contests_began)";
  const auto began = world.Memory.ExecuteScalar<DateTime>(find);
  if (began != DateTime::Min()) return began;
  world.Memory.Execute(note, DateTime::Now());
  return world.Memory.ExecuteScalar<DateTime>(find);
}

Contests::Contests(const Call& call, World& world)
    : world_(world), calendar_(world.Templates.In(call.Header("locale")), now_, ContestsBeganAt(world)) {}

std::optional<RunningContest> Contests::Find(int number) const {
  auto running = FindPlanned(number);
  if (running && world_.Settings.ContestMinutes) EndEarly(*running);
  return running;
}

// Its other dates follow from the day of its result.
void Contests::EndEarly(RunningContest& running) const {
  auto& contest = running.Contest;
  const auto entered =
      world_.Memory.ExecuteScalar<DateTime>("select min(entered) from contest_entries where contest_id = ?", contest.ContestId);
  const DateTime end = entered.AddMinutes(*world_.Settings.ContestMinutes);
  if (entered == DateTime::Min() || end > now_) return;
  contest.SubmitEndTime = end.AddHours(-contest.MaxVotingHours());
  contest.SubmitStartTime = std::min(contest.SubmitStartTime, contest.SubmitEndTime);
  running.SetStatusAt(now_);
}

std::vector<RunningContest> Contests::Recent() const {
  constexpr int EightDays = 16;
  std::vector<RunningContest> recent;
  for (int number = calendar_.Last() - EightDays + 1; number <= calendar_.Last(); ++number)
    if (auto running = Find(number)) recent.push_back(std::move(*running));
  return recent;
}

std::vector<RunningContest> Contests::Finished(int index, int count) const {
  std::vector<RunningContest> finished;
  for (int number = calendar_.Last(); number >= ContestCalendar::First && int(finished.size()) < count; --number)
    if (auto running = Find(number); running && running->Status == ContestStatus::FINISHED && index-- <= 0)
      finished.push_back(std::move(*running));
  return finished;
}
