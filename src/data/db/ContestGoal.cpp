/*
 * Works out how far the player is with a contest goal and what it pays. Progress lives in a
 * ContestGoalInfo among the player's records, and the checks for fulfilled and current read it
 * through ContestGoalInfo(). Rewards start from the table's amounts, with the money scaled by
 * remote rates, and RewardDataList() gathers those that are worth something.
 */
#include "data/db/ContestGoal.h"

#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/Localized.h"
#include "data/db/ContestGoalInfo.h"
#include "data/localization/ContestGoal.h"
#include "player/PlayerRecord.h"
#include "shell/FirebaseRemoteConfigService.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::ContestGoal> ContestGoal::Lang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetContestGoalById>(ContestGoalId); });
}
std::string ContestGoal::Title() const { return TextOf<&Localization::ContestGoal::Title>(Lang()); }
std::string ContestGoal::RewardText() const { return TextOf<&Localization::ContestGoal::RewardText>(Lang()); }
std::string ContestGoal::Description() const { return TextOf<&Localization::ContestGoal::Description>(Lang()); }
std::string ContestGoal::ImagePath() const { return Format("Images/2x/ContestGoal/{0}.etc2.pvr", ContestGoalId); }

std::shared_ptr<DB::ContestGoalInfo> ContestGoal::ContestGoalInfo() const {
  if (const auto known = PlayerRecord<&UserDataService::ContestGoalInfoDic>(ContestGoalId)) return known;
  // A new record starts with a count of 0 and goes to the service at once, so even a question such
  // as IsFulfilled() can create one.
  const auto info = std::make_shared<DB::ContestGoalInfo>(DB::ContestGoalInfo{ContestGoalId});
  Service<UserDataService>()->UpdateContestGoalInfo(info);
  return info;
}

// The first goal opens with the second contest, whatever the level.
bool ContestGoal::IsUnlocked() const {
  const auto service = Service<UserDataService>().Get();
  // Until the player's data is there, no goal is open.
  if (!service || !service->UserData) return false;
  // Goal 1 is still closed after one submitted contest and opens at two; the others compare the
  // player's level with UnlockLevel.
  return ContestGoalId == 1 ? service->SubmittedChallengeCount() > 1 : service->UserData->UserLevel() >= UnlockLevel;
}
// Compares the count itself and doesn't look at the record's IsFulfilled flag.
bool ContestGoal::IsFulfilled() const { return ContestGoalInfo()->ContestCount >= ChallengeToComplete; }
// A fulfilled goal stays current until its reward is collected. IsUnlocked() comes first, so
// asking about a locked goal makes no record.
bool ContestGoal::IsCurrentGoal() const { return IsUnlocked() && !(IsFulfilled() && ContestGoalInfo()->IsRewarded); }

namespace {

using Tag = FirebaseRemoteConfigService::Tag;

int AtTodaysRate(int amount, Tag tag) {
  // Read as a Decimal, which holds a rate like 1.1 exactly where a float can't. Text that doesn't
  // parse counts as 1.
  const auto rate = Decimal::Parse(Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(tag));
  return (amount * rate.value_or(1)).ToInt32();
}

}  // namespace

int ContestGoal::FinalRewardCoin() const { return AtTodaysRate(RewardCoin, Tag::CONTESTGOAL_COINS_MULTIPLIER); }
int ContestGoal::FinalRewardGem() const { return AtTodaysRate(RewardGem, Tag::CONTESTGOAL_GEMS_MULTIPLIER); }
int ContestGoal::FinalRewardTicket() const { return AtTodaysRate(RewardTicket, Tag::CONTESTGOAL_TICKETS_MULTIPLIER); }

std::shared_ptr<Product> ContestGoal::RewardProductt() const {
  return product_.Or([this] { return Service<AppDataService>()->GetProdcutByProdcutId(RewardProduct); });
}

std::vector<RewardData> ContestGoal::RewardDataList() const {
  // For a product the second value is its id, not a number of pieces; the card has its amount
  // there and its id third.
  std::vector<RewardData> rewards{{RewardType::Coin, FinalRewardCoin()},
                                  {RewardType::Gem, FinalRewardGem()},
                                  {RewardType::Ticket, FinalRewardTicket()},
                                  {RewardType::Product, RewardProduct},
                                  {RewardType::CollectionCard, RewardCollectionCardAmount, RewardCollectionCardId}};
  // Drops what the goal doesn't give. The test works for the product too, as an id of 0 means
  // none. A goal with 100 coins and zeros elsewhere leaves one entry, at a rate of 1.
  std::erase_if(rewards, [](const RewardData& reward) { return reward.Amount <= 0; });
  return rewards;
}

}  // namespace Tovani::KIV::DB
