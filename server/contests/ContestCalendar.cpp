#include "server/contests/ContestCalendar.h"

#include <algorithm>

#include "base/Format.h"

using Tovani::KIV::DB::Stored::Contest;

namespace {

constexpr int ADay = 2, LongDays = 3;
DateTime FirstDay() { return DateTime::Of(2026, 1, 1); }
int DayOf(DateTime time) { return (time - FirstDay()).Days(); }
int PeriodOf(int day) { return day / LongDays; }

// The game takes a text that is missing for a fault.
void FillTexts(Contest& contest) {
  Contest::Fields::ForEach(contest, [](auto, auto& member) {
    if constexpr (std::is_same_v<std::decay_t<decltype(member)>, std::optional<std::string>>) member = member.value_or("");
  });
}

}  // namespace

void RunningContest::SetStatusAt(DateTime now) {
  const DateTime result = Contest.ResultDate();
  Status = now < Contest.SubmitStartTime                         ? ContestStatus::NONE
           : now < Contest.SubmitEndTime                         ? ContestStatus::SUBMIT
           : now < result.AddHours(-Contest.FinalRoundHours())   ? ContestStatus::FIRST_ROUND
           : now < result                                        ? ContestStatus::FINAL_ROUND
                                                                 : ContestStatus::FINISHED;
  Contest.final_round_started = Status >= ContestStatus::FINAL_ROUND;
}

int ContestCalendar::Last() const { return First + ADay * (DayOf(now_) + 2) - 1; }

const ContestTemplate* ContestCalendar::InTurn(std::string_view type, int turn) const {
  const auto found = templates_.find(std::string(type));
  if (found == templates_.end()) return nullptr;
  const int count = int(found->second.size());
  return &found->second[std::size_t((turn % count + count) % count)];
}

std::optional<RunningContest> ContestCalendar::Find(int number) const {
  if (number < First || number > Last()) return std::nullopt;
  const int day = (number - First) / ADay, period = PeriodOf(day);
  const int firstDaily = DayOf(began_), firstLong = std::max(firstDaily - LongDays + 1, 0);  // which is still open then
  const bool isDaily = (number - First) % ADay == 0, isMakeup = day % LongDays == LongDays - 1;
  const ContestTemplate* const known =
      isDaily    ? InTurn(Contest::DailyContest, day - firstDaily)
      : isMakeup ? InTurn(Contest::MakeupContest, period - PeriodOf(firstLong))
                 : InTurn(Contest::FashionContest, day - period - (firstLong - PeriodOf(firstLong)));
  if (!known) return std::nullopt;
  RunningContest running{known->Contest, known};
  Contest& contest = running.Contest;
  contest.ContestId = number;
  contest.rerunId = ToText(known->Contest.ContestId);
  contest.SubmitStartTime = FirstDay().AddDays(day);
  contest.SubmitEndTime = contest.SubmitStartTime.AddDays(isDaily ? 1 : LongDays);
  contest.StartTimeStamp = int(contest.SubmitStartTime.UnixSeconds());
  contest.EndTimeStamp = int(contest.SubmitEndTime.UnixSeconds());
  FillTexts(contest);
  for (const auto& requirement : known->Requirements) {
    const auto& copy = contest.ContestRequirementList.emplace_back(std::make_shared<Tovani::KIV::DB::ContestRequirement>(requirement));
    copy->ContestId = number, copy->Description = requirement.Description.value_or("");
  }
  running.SetStatusAt(now_);
  return running;
}
