#include "contest/ContestLists.h"

#include <algorithm>

#include "data/PopupTag.h"
#include "data/db/Contest.h"
#include "platform/OpeningDay.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/MobileNotificationService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/Entrance.h"
#include "ui/PopupView.h"

namespace {

constexpr int LongestSeconds = 3000;

DateTime Now() { return TimeManager::Instance()->CurrentTime(); }

std::vector<int> EntriesWithoutResult() {
  std::vector<int> ids;
  for (const auto& entry : Player().ContestEntityInfoList)
    if (entry->submitted_count > 0 && !entry->rewarded && entry->vote_ends_date > Now()) ids.push_back(entry->contest_id);
  return ids;
}

std::vector<ContestReminder> Reminders() {
  using enum ContestReminder::Kind;
  std::vector<ContestReminder> reminders;
  const auto add = [&](ContestReminder::Kind about, const ContestLists::List& list, DateTime Tovani::KIV::DB::Contest::* time) {
    for (const auto& contest : list.value_or(ContestService::Contests()))
      reminders.push_back({about, contest->Title.value_or(""), (*contest).*time});
  };
  add(Voting, Service<ContestLists>()->Active, &Tovani::KIV::DB::Contest::SubmitEndTime);
  add(NewChallenge, Service<ContestLists>()->Upcoming, &Tovani::KIV::DB::Contest::SubmitStartTime);
  for (const int id : ContestService::GetContestWaitingResultList())
    if (const auto entry = Service<UserDataService>()->GetContestEntityInfo(id))
      reminders.push_back({Result, entry->contest_name, entry->vote_ends_date});
  return reminders;
}

const At<GameMoment::PlayerIsKnown> playerIsKnown([] {
  Service<ContestLists>() = std::make_shared<ContestLists>();
  GameManager::Instance()->AddOnGameTick<&ContestLists::Renew>(&*Service<ContestLists>().Get());
  Service<MobileNotificationService>()->Reminders = &Reminders;
});

}  // namespace

bool ContestLists::IsOutdated() const {
  const auto isOver = [now = Now()](const List& list, DateTime Tovani::KIV::DB::Contest::* time) {
    return list && std::ranges::any_of(*list, [&](const auto& contest) { return (*contest).*time <= now; });
  };
  return Now() >= askedAt_.AddSeconds(LongestSeconds) || isOver(Active, &Tovani::KIV::DB::Contest::SubmitEndTime) ||
         isOver(Upcoming, &Tovani::KIV::DB::Contest::SubmitStartTime);
}

template <auto Which>
void ContestLists::Ask(const std::function<void(ContestService::Then<ContestService::Contests>)>& ask) {
  List& list = this->*Which;
  if (list && !list->empty()) return;
  list.reset();
  ask(Weakly(this, [this, &list](const ContestService::Contests& contests) {
    list = contests;
    if constexpr (Which != &ContestLists::Active && Which != &ContestLists::Submitted) OnPropertyChanged<Which>();
    else if (Active && Submitted) CheckDate(), OnPropertyChanged<&ContestLists::Active>();
  }));
}

void ContestLists::Renew() {
  constexpr int SecondsBetweenQuestions = 30;
  if (askedAt_ == DateTime() || Now() < triedAt_.AddSeconds(SecondsBetweenQuestions)) return;
  if (!Active || !Submitted || IsOutdated()) Refresh();
}

// There was none before the House opened, so a machine that believes in such a day would never see one.
void ContestLists::CheckDate() {
  if (Active->empty() && Now() < OpeningDay() && !std::exchange(hasToldDate_, true)) PopupView::Tell(PopupTag::PopupWrongDate);
}

void ContestLists::Refresh() {
  triedAt_ = Now();
  if (IsOutdated()) Active = Upcoming = Voting = std::nullopt, askedAt_ = Now();
  const auto server = Service<ContestService>().Get();
  Ask<&ContestLists::Active>([&](auto then) { server->GetActiveContest(std::move(then)); });
  Ask<&ContestLists::Upcoming>([&](auto then) { server->GetActionGetUpcomingContest(std::move(then)); });
  Ask<&ContestLists::Voting>([&](auto then) { server->GetContestListForVote(std::move(then)); });
  Ask<&ContestLists::Submitted>([&](auto then) { server->ActionGetSubmittedContests(EntriesWithoutResult(), std::move(then)); });
}
