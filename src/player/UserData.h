#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "challenges/BattleInfo.h"
#include "challenges/CareerInfo.h"
#include "challenges/RequestInfo.h"
#include "core/NotifyProperty.h"
#include "data/db/ContestGoalInfo.h"
#include "inbox/InBoxObject.h"
#include "messages/ContestEntityInfo.h"
#include "player/ChangedPaths.h"
#include "rewards/EventCounts.h"
#include "rewards/OwedReward.h"
#include "shop/DealThemeObject.h"
#include "shop/IAPObject.h"
#include "shop/Order.h"

class JsonView;

// A product worn in a submitted look, and when.
struct UsedProduct {
  int ProductId = 0;
  DateTime UsedDate;
  struct Fields : FieldList<&UsedProduct::ProductId, &UsedProduct::UsedDate> {};
};

// Type, name, and what a new player has. Coin() reads one of them; SetCoin(5) tells whoever follows it, and the cloud.
#define PLAYER_PROPERTIES(X)                                                                                              \
  X(std::string, UserId, "") X(std::string, DisplayName, "") X(std::string, PlayerLocation, "")                          \
  X(int, InstallBundleVersionCode, 0) X(std::string, InstallApplicationVersion, "") X(int, Session, 0)                   \
  X(int, DaysInstalled, 1)                                                                                                \
  X(int, Coin, 0) X(int, Gem, 0) X(int, Ticket, 0) X(int, StashGem, 0) X(float, IapSpent, 0) X(bool, IsAdsFree, false)    \
  X(int, IapAdsWatchCount, 0) X(int, UserLevel, 1) X(int, UserXP, 0)                                                      \
  X(int, LatestCareerId, 0) X(int, CurrentRequestId, 0) X(int, CurrentBattleId, 0)                                        \
  X(bool, BoughtStylishStashBefore, false) X(int, CurrentStylishStashId, 0) X(DateTime, LastStylishStashStartDate, {})    \
  X(int, EventGrowthFundTier, 1) X(::UserStickerData, UserStickerData, {}) X(DateTime, LastCollectDailySpinWheelDate, {}) \
  X(DateTime, LastCollectAdsGemDate, {}) X(DateTime, FirstLogInDate, {}) X(DateTime, LastLogInDate, {}) X(int, LogInDay, 1) \
  X(DateTime, LastCollectDailyBonusDate, {}) X(int, CollectDailyBonusCount, 0) X(DateTime, LastCollectDailyLoginDate, {}) \
  X(int, ContinuousDailyLoginDay, 0) X(int, TotalDailyLoginDay, 0)                                                        \
  X(int, BestChallengeScore, 0) X(int, AvergeChallengeScore, 0) X(int, BestFashionChallengeRanking, 0)                    \
  X(int, BestMakeupChallengeRanking, 0) X(int, ParticipantCount, 0) X(int, GoodCount, 0) X(int, RewardItemCount, 0)       \
  X(int, TopScore, 0) X(int, TotalCareerStar, 0) X(int, CompletedCareer, 0) X(int, SubmittedCareerCount, 0)               \
  X(int, JoinedFashionChallengeCount, 0) X(int, JoinedMakeupChallengeCount, 0) X(int, JoinedDailyChallengeCount, 0)       \
  X(int, VoteCount, 0) X(int, WaitingResultChallengeCount, 0)

// The player's whole saved state. Lists are changed in place, and then saved with SaveList. Belongs to the main thread.
class UserData : public NotifyPropertyBase, public std::enable_shared_from_this<UserData> {
  template <class Record> using Records = std::vector<std::shared_ptr<Record>>;

 public:
  explicit UserData(std::string userId = "") { SetUserId(std::move(userId)); }
  void Read(JsonView stored);  // what fits of it
  std::string ToJson() const;

#define DECLARE_PROPERTY(Type, Name, Initial)      \
 private:                                          \
  Type Name##_ = Initial;                          \
                                                   \
 public:                                           \
  const Type& Name() const { return Name##_; }     \
  void Set##Name(Type value) {                     \
    Name##_ = std::move(value);                    \
    changes_.Record(#Name, Name##_);               \
    OnPropertyChanged<&UserData::Name>();          \
  }
  PLAYER_PROPERTIES(DECLARE_PROPERTY)
#undef DECLARE_PROPERTY

  const std::string& Icon() const { return icon_; }  // the address of the profile picture
  void SetIcon(const std::string& address);

  // Ids of products, each once.
  std::vector<int> OwenedProducts, RentedProducts, BookmarkedProducts;
  std::vector<int> EquippedProducts;  // the outfit that was saved last, with pose and expression
  std::vector<UsedProduct> UsedProducts;

  // What the player has made of contests, careers and so on; UserDataService finds them by id.
  Records<ContestEntityInfo> ContestEntityInfoList;
  Records<CareerInfo> CareerInfoList;
  Records<RequestInfo> RequestInfoList;
  Records<BattleInfo> BattleInfoList;
  Records<Tovani::KIV::DB::ContestGoalInfo> ContestGoalInfoList;
  Records<InBoxObject> InBoxObjectList;
  Records<IAPObject> IAPObjectList;
  Records<DealThemeObject> DealThemeObjectList;
  std::map<std::string, std::vector<int>> UnlockedHintIdDic;  // bought hints, by stage: "Career12"

  std::vector<int> StylishStashBoughtIdList, EventGrowthFundClaimedRewards;
  std::vector<UserCollection> UserCollectionCard, UserLastCollectionCards;
  std::vector<UserCollectionContent> UserCollectionContentsList;
  std::vector<UserCollectionBingo> UserCollectionBingoList;
  std::vector<UserSpinWheel> UserSpinWheelList;
  std::map<std::string, std::vector<UserEndlessTreasureContent>> EndlessTreasure;  // by event
  std::map<std::string, std::vector<UserEndlessVideoContent>> EndlessVideo;

  std::vector<OwedReward> OwedRewards;  // earned, and not yet given
  std::vector<Order> OrderList;         // what the store has been asked for

  OrderedMap<std::string, std::string> Settings, FirstTimeStats;  // "true" and "false"

  std::vector<std::string> ClosedInBoxIds;          // messages that were deleted or answered: none of them comes again
  OrderedMap<std::string, std::string> Preferences;  // what UserPreferenceService keeps for the player
  void SetPreference(const std::string& key, std::optional<std::string> text);  // none removes it

  struct Lists : FieldList<&UserData::OwenedProducts, &UserData::RentedProducts, &UserData::BookmarkedProducts, &UserData::EquippedProducts,
                           &UserData::UsedProducts, &UserData::ContestEntityInfoList, &UserData::CareerInfoList, &UserData::RequestInfoList,
                           &UserData::BattleInfoList, &UserData::ContestGoalInfoList, &UserData::InBoxObjectList, &UserData::IAPObjectList,
                           &UserData::DealThemeObjectList, &UserData::UnlockedHintIdDic, &UserData::StylishStashBoughtIdList,
                           &UserData::EventGrowthFundClaimedRewards, &UserData::UserCollectionCard, &UserData::UserLastCollectionCards,
                           &UserData::UserCollectionContentsList, &UserData::UserCollectionBingoList, &UserData::UserSpinWheelList,
                           &UserData::EndlessTreasure, &UserData::EndlessVideo, &UserData::OwedRewards, &UserData::OrderList,
                           &UserData::Settings, &UserData::FirstTimeStats, &UserData::ClosedInBoxIds, &UserData::Preferences> {};

  template <auto List>
  void NotifyPropertyFirebaseDirty() {
    static_assert(IsListed(NameOf<List>()), "The cloud gives back what Lists names, and nothing else.");
    changes_.Record(std::string(NameOf<List>()), this->*List);
  }
  template <auto Map>
  void NotifyPropertyFirebaseDirty(const std::string& key) {  // one entry of it
    static_assert(IsListed(NameOf<Map>()), "The cloud gives back what Lists names, and nothing else.");
    changes_.Record(ChangedPaths::Below(std::string(NameOf<Map>()), key), (this->*Map)[key]);
  }

  // After changing one of the lists: tells whoever follows it, and the cloud.
  template <auto List>
  void SaveList() {
    NotifyPropertyFirebaseDirty<List>();
    OnPropertyChanged<List>();
    Save(false);
  }

  // All that one frame changes is sent in one piece at its end: the price, the goods and the receipt, or none of them.
  void Save(bool full);
  int TEST_SYNC_DATA = 0;  // so many more paths are saved next time, for developers
  void SendChanges();  // at once: before the game ends
  void Delete(const std::string& path) { changes_.Remove(path); }
  void ClearPathValues() { changes_.Forget(); }

 private:
  static constexpr bool IsListed(std::string_view name) {
    bool isListed = false;
    Lists::ForEach([&](auto field) { isListed |= field.Name == name; });
    return isListed;
  }

  ChangedPaths changes_;
  std::string icon_;
  bool isSaving_ = false, isWhole_ = false;
};
