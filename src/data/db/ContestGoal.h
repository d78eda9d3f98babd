#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"
#include "rewards/RewardData.h"

namespace Tovani::KIV::Localization { class ContestGoal; }

namespace Tovani::KIV::DB {

class Product;
struct ContestGoalInfo;

// What the player gets for entering a number of contests.
class ContestGoal : public SQLite::Row<ContestGoal> {
 public:
  int ContestGoalId = 0;
  int RewardCoin = 0, RewardGem = 0, RewardTicket = 0;
  int RewardProduct = 0;  // its id
  int RewardCollectionCardId = 0, RewardCollectionCardAmount = 0;
  int ChallengeToComplete = 0;  // contests to enter
  int UnlockLevel = 0;
  struct Fields : FieldList<&ContestGoal::ContestGoalId, &ContestGoal::RewardCoin, &ContestGoal::RewardGem,
                            &ContestGoal::RewardTicket, &ContestGoal::RewardProduct, &ContestGoal::RewardCollectionCardId,
                            &ContestGoal::RewardCollectionCardAmount, &ContestGoal::ChallengeToComplete,
                            &ContestGoal::UnlockLevel> {};

  std::string Title() const;
  std::string RewardText() const;
  std::string Description() const;

  // Below the content root.
  std::string ImagePath() const;
  static std::string_view WellDoneImagePath() { return "Images/2x/Others/WellDone.etc2.pvr"; }

  // How far the player has come. A goal that the player hasn't seen before gets a record.
  std::shared_ptr<DB::ContestGoalInfo> ContestGoalInfo() const;
  bool IsUnlocked() const;
  bool IsFulfilled() const;
  bool IsCurrentGoal() const;  // unlocked, with something left to do or to collect

  // The money at today's rate.
  int FinalRewardCoin() const;
  int FinalRewardGem() const;
  int FinalRewardTicket() const;
  std::shared_ptr<Product> RewardProductt() const;
  std::vector<RewardData> RewardDataList() const;

 private:
  std::shared_ptr<Localization::ContestGoal> Lang() const;

  Remembered<Localization::ContestGoal> lang_;
  Remembered<Product> product_;
};

}  // namespace Tovani::KIV::DB
