#include "startup/FinishedContests.h"

#include <algorithm>

#include "base/Contains.h"
#include "contest/ContestService.h"
#include "data/db/Contest.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"

static const At<GameMoment::PlayerIsKnown> moment([] { Service<FinishedContests>() = std::make_shared<FinishedContests>(); });

namespace {

constexpr int FetchContestCount = 5;

// How many of them the player hadn't been told about.
int MarkAsRead(const ContestService::Contests& contests) {
  constexpr std::string_view ReadList = "challenge_top_ten_read_list";
  auto read = Service<UserPreferenceService>()->GetList(ReadList);
  const std::size_t before = read.size();
  for (const auto& contest : contests)
    if (!Contains(read, contest->ContestId)) read.push_back(contest->ContestId);
  if (read.size() > before) Service<UserPreferenceService>()->SetList(ReadList, read);
  return int(read.size() - before);
}

}  // namespace

void FinishedContests::Keep(const ContestService::Contests& contests, std::ptrdiff_t place) {
  for (const auto& contest : contests) {
    Service<ContestService>()->AddContest(contest);
    const auto isThis = [&](const auto& known) { return known->Contest->ContestId == contest->ContestId; };
    if (std::ranges::none_of(known_, isThis)) known_.insert(known_.begin() + place++, std::make_shared<HomeElementViewModel>(contest));
  }
}

// Contests that have ended meanwhile push the others down: some come twice.
void FinishedContests::Fetch(int after, std::function<void(const Items&)> callBack) {
  const auto rest = [this, after] { return Items(known_.begin() + std::min<std::ptrdiff_t>(after, std::ssize(known_)), known_.end()); };
  if (after < std::ssize(known_)) return callBack(rest());
  const auto take = [this, rest, callBack = std::move(callBack)](const ContestService::Contests& contests) {
    Keep(contests, std::ssize(known_));
    MarkAsRead(contests);
    callBack(rest());
  };
  Service<ContestService>()->ActionGetFinishedContestList(int(known_.size()), FetchContestCount, Weakly(this, take));
}

// Whoever is told of them finds them, too.
void FinishedContests::CountNew(std::function<void(int)> callBack) {
  const auto take = [this, callBack = std::move(callBack)](const ContestService::Contests& contests) {
    if (!IsEmpty()) Keep(contests, 0);
    callBack(MarkAsRead(contests));
  };
  Service<ContestService>()->ActionGetFinishedContestList(0, FetchContestCount, Weakly(this, take));
}
