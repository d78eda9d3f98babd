#include "server/contests/ContestCalendar.h"

#include "base/Parse.h"
#include "base/Format.h"

using Tovani::KIV::DB::Stored::Contest;

namespace {

constexpr int ADay = 2, LongDays = 3;
DateTime FirstDay() { return DateTime::Of(2026, 1, 1); }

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

int ContestCalendar::Last() const { return First + ADay * ((now_ - FirstDay()).Days() + 2) - 1; }

const ContestTemplate* ContestCalendar::InTurn(std::string_view type, int turn) const {
  const auto found = templates_.find(std::string(type));
  return found == templates_.end() ? nullptr : &found->second[std::size_t(turn) % found->second.size()];
}

std::optional<RunningContest> ContestCalendar::Find(int number) const {
  if (number < First || number > Last()) return std::nullopt;
  const int day = (number - First) / ADay, period = day / LongDays;
  const bool isDaily = (number - First) % ADay == 0, isMakeup = day % LongDays == LongDays - 1;
  const ContestTemplate* const known = isDaily  ? InTurn(Contest::DailyContest, day)
                                      : isMakeup ? InTurn(Contest::MakeupContest, period)
                                                 : InTurn(Contest::FashionContest, day - period);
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
