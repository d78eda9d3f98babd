#pragma once
#include <map>
#include <memory>
#include <string>

#include "base/DateTime.h"
#include "player/UserData.h"
#include "rewards/CurrencyType.h"
#include "rewards/TransactionPlace.h"

struct BattleInfo;
struct CareerInfo;
struct ContestEntityInfo;
struct DealThemeObject;
struct IAPObject;
struct RequestInfo;
enum class IAPType;
namespace Tovani::KIV::DB { struct ContestGoalInfo; }

// Changes the player's record, on behalf of every feature.
class UserDataService : public NotifyPropertyBase {
 public:
  std::shared_ptr<::UserData> UserData;  // none before the player is loaded

  bool HasBookmarked(int productId) const;
  bool ToggleBookmark(int productId);  // true when it is bookmarked now

  bool GetSetting(const std::string& key);  // one that the player never touched is off, save for the sounds

  // Both refuse what would not fit or make no sense, and say so. Earning returns what was added: tickets have a limit.
  int EarnCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta = "");
  bool SpendCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta = "");
  bool AddToCollectionCardCount(int collectionId, int value);  // below zero to spend
  int GetCollectionCardCount(int collectionId) const;
  bool AddToSpinWheelCount(int tier, int value);
  int GetSpinWheelCount(int tier) const;
  bool AddToStickerPoints(int value);
  bool AddToOwnedItem(const std::vector<int>& productIds);  // true when one of them is new

  // A product worn in a submitted look is used until the player resets it.
  std::map<int, DateTime> UsedProductDic;
  bool HasUsed(int productId) const;
  DateTime GetUsedProductDate(int productId) const;
  void SetToUnusedProduct(int productId);
  static DateTime Unused() { return DateTime::Of(9999, 12, 31, 23, 59, 59); }  // stands for the date of a reset product

  // The player's records of contests, careers, purchases and so on, by what they are about. Updating puts a record in the
  // place of the one before.
  std::map<int, std::shared_ptr<ContestEntityInfo>> ContestEntityInfoDic;
  std::map<int, std::shared_ptr<Tovani::KIV::DB::ContestGoalInfo>> ContestGoalInfoDic;
  std::map<int, std::shared_ptr<CareerInfo>> CareerInfoDic;
  std::map<int, std::shared_ptr<RequestInfo>> RequestInfoDic;
  std::map<int, std::shared_ptr<BattleInfo>> BattleInfoDic;
  std::map<int, std::shared_ptr<DealThemeObject>> DealThemeObjectDic;
  std::map<std::string, std::shared_ptr<IAPObject>> IAPObjectDic;  // "DEAL_12"
  void UpdateContestEntityInfo(const std::shared_ptr<ContestEntityInfo>& info);
  void UpdateContestGoalInfo(const std::shared_ptr<Tovani::KIV::DB::ContestGoalInfo>& info);
  void UpdateCareerInfo(const std::shared_ptr<CareerInfo>& info);
  void UpdateRequestInfo(const std::shared_ptr<RequestInfo>& info);
  void UpdateBattleInfo(const std::shared_ptr<BattleInfo>& info);
  static std::string GetIAPUniqueString(IAPType type, std::string_view id);

  int SubmittedChallengeCount() const;
  bool IsUnlockedCareerHint(int careerId, int hintId) const;
};
