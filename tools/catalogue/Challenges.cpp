#include <algorithm>

#include "Rules.h"
#include "challenges/RequirementType.h"
#include "data/db/AllRows.h"
#include "data/db/Product.h"
#include "rewards/RewardManager.h"

using namespace Tovani::KIV::DB;

namespace {

// 1 to the last, without a gap: the next one is found by counting.
void CheckCounting(std::string_view table, const std::set<int>& ids, int fewest, Findings& findings) {
  for (int id = 1; id <= std::max(fewest, ids.empty() ? 0 : *ids.rbegin()); ++id)
    if (!ids.contains(id)) findings.Add(table, id, "is missing, so nobody gets past the one before it");
}

void CheckLevels(const Catalogue& catalogue, Findings& findings) {
  const auto levels = catalogue.All<Level>();
  CheckCounting("Level", Catalogue::IdsOf(levels), 2, findings);
  for (std::size_t i = 1; i < levels.size(); ++i) {
    const Level &before = *levels[i - 1], &level = *levels[i];
    if (level.LevelId != before.LevelId + 1) findings.Add("Level", level.LevelId, "doesn't stand behind the level before it");
    if (level.TotalXp != before.TotalXp + before.RequireXp)
      findings.Add("Level", level.LevelId, "begins at {0} points, which isn't where the level before it ends", level.TotalXp);
  }
}

// Whoever reaches a level is given its products. What the shop sells has level 1.
void CheckLevelGifts(const Catalogue& catalogue, Findings& findings) {
  std::map<int, int> gifts;
  for (const int level : catalogue.Ids<Level>()) gifts[level] = 0;
  for (const auto& product : catalogue.All<Product>())
    if (const auto level = gifts.find(product->UnlockLevel); level != gifts.end()) ++level->second;
    else findings.Add("Product", product->ProductId, "belongs to level {0}, which nobody reaches", product->UnlockLevel);
  for (const auto& [level, count] : gifts)
    if (level > 1 && (count < 1 || count > 2))
      findings.Add("Level", level, "gives {0} products away instead of one or two", count);
}

template <auto Challenge, class Row>
std::map<int, Catalogue::Rows<Row>> ByChallenge(const Catalogue::Rows<Row>& rows) {
  std::map<int, Catalogue::Rows<Row>> groups;
  for (const auto& row : rows) groups[(*row).*Challenge].push_back(row);
  return groups;
}

// Careers

// The first lesson takes the player by the hand: a dress, then shoes, hair and a pose. The second one points at two rows.
void CheckLessons(const std::map<int, Catalogue::Rows<CareerRequirement>>& requirements, Findings& findings) {
  const auto has = [&](int career, auto matches) {
    const auto rows = requirements.find(career);
    return rows != requirements.end() && std::ranges::any_of(rows->second, matches);
  };
  for (const int category : {Category::DressesId, Category::ShoesId, Category::HairStyles, Category::PoseId})
    if (!has(1, [&](const auto& row) { return row->CatSubId == category; }))
      findings.Add("Career", 1, "has to ask for category {0}", category);
  for (const int index : {1, 2})
    if (!has(2, [&](const auto& row) { return row->requireIndex == index; }))
      findings.Add("Career", 2, "needs a requirement with the index {0}", index);
}

void CheckCareers(const Catalogue& catalogue, Findings& findings) {
  CheckCounting("Career", catalogue.Ids<Career>(), CareersBeforeContests, findings);
  const auto requirements = ByChallenge<&CareerRequirement::CareerId>(catalogue.All<CareerRequirement>());
  CheckLessons(requirements, findings);
  for (const auto& career : catalogue.All<Career>()) {
    if (!requirements.contains(career->CareerId)) findings.Add("Career", career->CareerId, "asks for nothing");
    if (career->ResultTime <= 0) findings.Add("Career", career->CareerId, "needs a time for its result");
  }
  for (const auto& hint : catalogue.All<CareerHint>())
    if (hint->CurrencyIcon().empty() || hint->Cost <= 0) findings.Add("CareerHint", hint->CareerHintId, "has no price");
  for (const auto& condition : catalogue.All<CareerCondition>())
    if (condition->CategoryId == 0 && condition->TagId == 0 && condition->ColorId == 0)
      findings.Add("CareerCondition", condition->CareerConditionId, "rewards whatever she wears");
}

// Contests

void CheckContests(const Catalogue& catalogue, Findings& findings) {
  constexpr int FirstWithItemList = 135;
  const auto requirements = ByChallenge<&ContestRequirement::ContestId>(catalogue.ContestRequirements);
  for (const auto& contest : catalogue.Contests) {
    const auto add = [&, id = contest->ContestId](std::string_view what, const auto&... args) {
      findings.Add("Contest", id, what, args...);
    };
    if (contest->ContestId < FirstWithItemList) add("can't show its items: numbers begin at {0}", FirstWithItemList);
    if (!contest->IsFashionContest() && !contest->IsMakeupContest() && !contest->IsDailyContest()) add("is of no known type");
    const auto rows = requirements.find(contest->ContestId);
    const int count = rows == requirements.end() ? 0 : int(rows->second.size());
    if (count == 0 || count != contest->NumberReq) add("promises {0} requirements and has {1}", contest->NumberReq, count);
    if (contest->ParticipantCurrencyType() == RewardType::None || contest->GoodCurrencyType() == RewardType::None)
      add("pays in a currency that nobody knows");
  }
}

// The server opens so many of each type in two weeks, and none of them should come back before they are over.
void CheckVariety(const Catalogue& catalogue, Findings& findings) {
  std::map<std::string, int> counts;
  for (const auto& contest : catalogue.Contests) ++counts[contest->ContestType.value_or("")];
  for (const auto& [type, fewest] : {std::pair{"Daily", 14}, {"Fashion", 10}, {"Makeup", 5}})
    if (counts[type] < fewest) findings.Add("Contest", type, "has {0} contests and needs {1}", counts[type], fewest);
}

void CheckGoals(const Catalogue& catalogue, Findings& findings) {
  const ContestGoal* last = nullptr;
  for (const auto& goal : catalogue.Game->GetContestGoal()) {
    if (goal->ChallengeToComplete < 1) findings.Add("ContestGoal", goal->ContestGoalId, "is reached without a challenge");
    if (last && goal->UnlockLevel < last->UnlockLevel)
      findings.Add("ContestGoal", goal->ContestGoalId, "opens before the goal in front of it");
    last = goal.get();
  }
}

// Requests and battles

// The next one is drawn from all others, so there have to be two.
template <class Row, auto Challenge, class Requirement>
void CheckDrawn(const Catalogue& catalogue, Findings& findings) {
  const auto ids = catalogue.Ids<Row>();
  const auto rows = ByChallenge<Challenge>(catalogue.All<Requirement>());
  if (ids.size() < 2) findings.Add(NameOfType<Row>(), "list", "needs two: after each one comes another");
  const auto isNeeded = [](const auto& row) { return row->RequirementType == int(RequirementType::Requirement); };
  for (const int id : ids)
    if (!rows.contains(id) || std::ranges::none_of(rows.at(id), isNeeded))
      findings.Add(NameOfType<Row>(), id, "asks for nothing");
}

// Both find the picture of their place by nothing but their number.
void CheckPlaces(const Catalogue& catalogue, Findings& findings) {
  const auto battles = catalogue.Ids<Battle>();
  for (const int id : catalogue.Ids<Request>())
    if (battles.contains(id)) findings.Add("Request", id, "stands in the place of the battle with that number");
}

template <class Row>
void CheckQuantities(const Catalogue::Rows<Row>& rows, Findings& findings) {
  for (const auto& row : rows)
    if (row->Quantity == 0 || row->Quantity < -1)
      findings.Add(NameOfType<Row>(), Catalogue::IdOf(*row), "can't be met by any look: its quantity is {0}", row->Quantity);
}

void CheckScoring(const Catalogue& catalogue, Findings& findings) {
  constexpr int Restriction = 5;
  std::map<int, int> scores;
  for (const auto& row : catalogue.All<RequestScoring>()) scores[row->RequestScoringId] = row->Score;
  for (int id = 1; id <= Restriction; ++id)
    if (id == Restriction ? scores[id] >= 0 : scores[id] <= 0)
      findings.Add("RequestScoring", id, "{0} points don't reward good looks", scores[id]);
}

void CheckStars(const Catalogue& catalogue, Findings& findings) {
  constexpr int FarBelow = -100000, FarAbove = 100000, Bands = 6;
  const auto stars = catalogue.All<RequestStar>();
  CheckCounting("RequestStar", Catalogue::IdsOf(stars), Bands, findings);
  int next = FarBelow;
  for (const auto& band : stars) {
    if (band == stars.front() ? band->Min > next : band->Min != next)
      findings.Add("RequestStar", band->RequestStarId, "begins at {0}, so some scores before it win nothing", band->Min);
    next = band->Max + 1;
  }
  if (next < FarAbove) findings.Add("RequestStar", Bands, "ends at {0}, so the best looks win nothing", next - 1);
}

// The request screen finds the band of a wheel by its tier alone, among rewards of every kind.
void CheckWheelRewards(const Catalogue& catalogue, Findings& findings) {
  const auto rewards = catalogue.All<RequestReward>();
  std::map<int, int> wheels;
  for (const auto& reward : rewards) {
    if (reward->RewardTypeEnum() != RewardType::SpinWheel) continue;
    ++wheels[reward->RequestStarId];
    if (std::ranges::count(rewards, reward->Value, &RequestReward::Value) > 1)
      findings.Add("RequestReward", reward->RequestRewardId, "its wheel {0} is a value of another row too", reward->Value);
  }
  for (const int star : catalogue.Ids<RequestStar>())
    if (wheels[star] != 1) findings.Add("RequestStar", star, "has {0} wheels instead of one", wheels[star]);
}

}  // namespace

void CheckChallenges(const Catalogue& catalogue, Findings& findings) {
  CheckLevels(catalogue, findings);
  CheckLevelGifts(catalogue, findings);
  CheckCareers(catalogue, findings);
  CheckContests(catalogue, findings);
  CheckVariety(catalogue, findings);
  CheckGoals(catalogue, findings);
  CheckDrawn<Request, &RequestRequirement::RequestId, RequestRequirement>(catalogue, findings);
  CheckDrawn<Battle, &BattleRequirement::BattleId, BattleRequirement>(catalogue, findings);
  CheckPlaces(catalogue, findings);
  CheckQuantities(catalogue.All<CareerRequirement>(), findings);
  CheckQuantities(catalogue.All<RequestRequirement>(), findings);
  CheckQuantities(catalogue.All<BattleRequirement>(), findings);
  CheckQuantities(catalogue.ContestRequirements, findings);
  CheckScoring(catalogue, findings);
  CheckStars(catalogue, findings);
  CheckWheelRewards(catalogue, findings);
}
