#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/Bytes.h"
#include "base/DateTime.h"
#include "platform/Analytics.h"
#include "player/UserData.h"
#include "rewards/CurrencyType.h"
#include "rewards/TransactionPlace.h"
#include "shell/ServiceManager.h"

class Texture;
namespace Tovani::KIV::DB { class Product; }

// Changes the player's record, on behalf of every feature, and saves each change.
class UserDataService : public NotifyPropertyBase {
  template <class Info> using ById = std::map<int, std::shared_ptr<Info>>;

 public:
  explicit UserDataService(std::shared_ptr<::UserData> player = std::make_shared<::UserData>());

  std::shared_ptr<::UserData> UserData;
  bool IsNewDay = false;  // this is the day's first run
  void Save(bool full) { UserData->Save(full); }

  // Money. Both refuse what would not fit or make no sense, and say so. Earning returns what was added: tickets have a limit.
  int EarnCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta = "");
  bool SpendCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta = "");
  bool AddToCollectionCardCount(int collectionId, int value);  // below zero to spend
  int GetCollectionCardCount(int collectionId) const;
  bool AddToSpinWheelCount(int tier, int value);
  int GetSpinWheelCount(int tier) const;
  bool AddToStickerPoints(int value);

  // Products
  bool AddToOwnedItem(bool save, const std::vector<int>& productIds);  // true when one of them is new
  bool AddToOwnedItem(const std::vector<int>& productIds) { return AddToOwnedItem(true, productIds); }
  void RemoveFromOwnedItem(const std::vector<int>& productIds);
  void AddRentedProduct(int productId);
  void RemoveRentedProduct(const std::vector<int>& productIds);
  bool HasBookmarked(int productId) const;
  bool ToggleBookmark(int productId);  // true when it is bookmarked now
  void UpdateEquippedItems(const std::vector<int>& productIds);
  std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> GetEquippedProductList() const;

  // A product worn in a submitted look is used until the player resets it.
  std::map<int, DateTime> UsedProductDic;
  bool HasUsed(int productId) const;
  DateTime GetUsedProductDate(int productId) const;
  void SetToUsedProduct(const std::vector<int>& productIds);
  void SetToUnusedProduct(int productId);
  static DateTime Unused() { return DateTime::Of(9999, 12, 31, 23, 59, 59); }  // stands for the date of a reset product

  // The player's records of contests, careers, purchases and so on, by what they are about. Updating puts a record in the
  // place of the one before. Lists of the player and these maps hold the same records.
  ById<ContestEntityInfo> ContestEntityInfoDic;
  ById<Tovani::KIV::DB::ContestGoalInfo> ContestGoalInfoDic;
  ById<CareerInfo> CareerInfoDic;
  ById<RequestInfo> RequestInfoDic;
  ById<BattleInfo> BattleInfoDic;
  ById<DealThemeObject> DealThemeObjectDic;
  std::map<std::string, std::shared_ptr<IAPObject>> IAPObjectDic;  // "DEAL_12"
  void UpdateContestEntityInfo(const std::shared_ptr<ContestEntityInfo>& info);
  void UpdateContestGoalInfo(const std::shared_ptr<Tovani::KIV::DB::ContestGoalInfo>& info);
  void UpdateCareerInfo(const std::shared_ptr<CareerInfo>& info);
  void UpdateRequestInfo(const std::shared_ptr<RequestInfo>& info);
  void UpdateBattleInfo(const std::shared_ptr<BattleInfo>& info);
  void UpdateDealThemeObject(const std::shared_ptr<DealThemeObject>& state);
  void UpdateIAPObject(const std::shared_ptr<IAPObject>& purchase);
  std::shared_ptr<ContestEntityInfo> GetContestEntityInfo(int contestId) const;  // none when the player never entered it
  static std::string GetIAPUniqueString(IAPType type, std::string_view id);

  void UpdateCurrentRequestId(int id);
  void UpdateCurrentBattleId(int id);

  bool IsUnlockedCareerHint(int careerId, int hintId) const;
  std::vector<int> GetUnlockedCareerHintIdByCareerId(int careerId) const;
  void UpdateUnlockedCareerHintId(int careerId, int hintId);

  // The inbox
  void UpdateInBoxObject(const std::vector<std::shared_ptr<InBoxObject>>& messages);
  void UpdateInBoxObject(const std::shared_ptr<InBoxObject>& message) { UpdateInBoxObject(std::vector{message}); }
  void RemoveInBoxObject(const InBoxObject& message);  // deleted or answered: it never comes again
  bool IsClosedInBoxId(const std::string& id) const;
  void KeepInBoxPolls(const std::set<std::string>& offered);  // drops the polls that nobody asks any more, by PollId

  // The profile. The server is asked first; who asked then stores what it took.
  void ActionUpdateUserName(const std::string& userName, std::function<void(bool success)> callBack);
  void SetDisplayName(const std::string& name);
  // Keeps the picture on the device, too, before the player's record names it. No answer comes when the server has none.
  void ActionSubmitProfilePicture(const Texture& image, std::function<void(bool success)> callBack);
  void SetIconPath(const std::string& path);
  static std::string UserProfileImagePath(const std::string& userId);  // of any player

  // Switches of the player. One that he never touched is off, save for the sounds.
  bool GetSetting(const std::string& key);
  void SetSetting(const std::string& key, bool enable);

  // Sends the event the first time that this player reaches it, and says whether this was the first time.
  bool LogFirstStat(const std::string& name, const EventParameters& parameters = {});
  bool ContainFirstStat(const std::string& name) const { return UserData->FirstTimeStats.Contains(name); }

  bool HasDailyBonus() const;
  bool IsFirstSession() const { return UserData->Session() < 2; }
  int SubmittedChallengeCount() const;
  int SubmittedCareerCount() const { return UserData->SubmittedCareerCount(); }
  int CompletedCareer() const { return UserData->CompletedCareer(); }
  int TotalCareerStar() const { return UserData->TotalCareerStar(); }
  int VoteCount() const { return UserData->VoteCount(); }
  void AddVoteCount();

  // Films watched for a rented product today, and for the gift button within a day of the last one.
  int DailyWatchedRentAdCount() const;
  void SetDailyWatchedRentAdCount(int count);
  bool CanShowRentVideo() const { return DailyWatchedRentAdCount() < 3; }
  int DailyWatchedGiftBtnAdCount() const;
  void SetDailyWatchedGiftBtnAdCount(int count);
  bool CanShowGiftBtnVideo() const { return DailyWatchedGiftBtnAdCount() < 5; }
  TimeSpan DailyWatchedGiftCDTimeSpan() const;  // until the gift button may be used again; below zero from then on
  static DateTime GetLastWatchAdsDate(std::string_view key);  // the beginning of time when there was none
  static void SetWatchAdsDate(DateTime time, std::string_view key);

  // A popup that comes once on each new day.
  bool CanShowDailyOncePopup(const std::string& key) const { return IsNewDay && !dailyPopups_.contains(key); }
  void MarkDailyOncePopup(const std::string& key) { dailyPopups_.insert(key); }

  // The record as a file, for the support.
  static std::string LocalDBPath();
  void CopyToLocal() const;
  static void DeleteLocal();

 private:
  template <auto List, auto Index, auto Id, class Info> void Store(const std::shared_ptr<Info>& info);

  void KeepProfilePicture(const std::string& address, Bytes jpeg, std::function<void(bool success)> callBack);

  std::set<std::string> dailyPopups_;
};

// The record of whoever plays. Throws as long as nobody does.
inline UserData& Player() { return *Service<UserDataService>()->UserData; }
inline std::shared_ptr<UserData> KnownPlayer() {  // none then
  const auto service = Service<UserDataService>().Get();
  return service ? service->UserData : nullptr;
}
