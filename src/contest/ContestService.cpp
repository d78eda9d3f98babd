#include "contest/ContestService.h"

#include "base/Contains.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "data/db/Contest.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"

namespace {

constexpr std::string_view WaitingResults = "contest_waiting_result";

std::string ContestCachePath() { return ProjectPath::SAVE_PATH() + "cdb"; }

}  // namespace

// The cache

const std::map<int, ContestService::Contest>& ContestService::ContestDic() {
  if (std::exchange(hasReadContests_, true)) return contests_;
  std::map<std::string, Contest> byId;
  JsonText(ReadWholeFile(ContestCachePath()).value_or("")).Root().Read(byId);
  for (const auto& [id, contest] : byId)
    if (contest) contests_.emplace(contest->ContestId, contest);
  return contests_;
}

void ContestService::AddContest(const Contest& contest) {
  ContestDic();
  Contest& known = contests_[contest->ContestId];
  if (!known || !known->Title) known = contest;
}

void ContestService::ForgetTitles() {
  for (const auto& [id, contest] : ContestDic()) contest->Title.reset();
  SaveContestDic();
}

void ContestService::SaveContestDic() {
  std::map<std::string, Contest> byId;
  for (const auto& [id, contest] : ContestDic()) byId[ToText(id)] = contest;
  Safely("the contests that are kept", [&] { WriteWholeFile(ContestCachePath(), ToJson(byId)); });
}

// The entry that she is dressed for

void ContestService::CountSpending(CurrencyType type, int amount) {
  if (!currentContest_) return;
  if (type == CurrencyType::CURRENCY_COIN) currentContest_->CoinSpent += amount;
  if (type == CurrencyType::CURRENCY_GEM) currentContest_->GemSpent += amount;
  Service<UserDataService>()->UpdateContestEntityInfo(currentContest_);
}

EventParameters ContestService::ParametersOf(const ContestEntityInfo& entry) {
  return {{"challengeName", entry.contest_name}, {"challengeID", ToText(entry.contest_id)}, {"challengeType", entry.ContestType}};
}

// Those that wait for a result

std::vector<int> ContestService::GetContestWaitingResultList() { return Service<UserPreferenceService>()->GetList(WaitingResults); }

void ContestService::AddContestInContestWaitingResultList(int contestId) {
  auto waiting = GetContestWaitingResultList();
  if (Contains(waiting, contestId)) return;
  waiting.push_back(contestId);
  Service<UserPreferenceService>()->SetList(WaitingResults, waiting);
}

void ContestService::RemoveContestInContestWaitingResultList(int contestId) {
  auto waiting = GetContestWaitingResultList();
  if (std::erase(waiting, contestId) > 0) Service<UserPreferenceService>()->SetList(WaitingResults, waiting);
}
