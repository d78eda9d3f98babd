#include <algorithm>

#include "avatar/CharacterManager.h"
#include "core/extensions/StringExtensions.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "dressup/KeptOutfit.h"
#include "dressup/ProductPages.h"
#include "engine/files/DeviceLocale.h"
#include "platform/OpeningDay.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/BuildManager.h"
#include "shell/EventController.h"
#include "shell/FirebaseCrashlyticsService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/StatisticsService.h"
#include "startup/Entrance.h"
#include "startup/LevelService.h"
#include "startup/NewProducts.h"
#include "startup/StartViewModel.h"

namespace {

using Setting = FirebaseRemoteConfigService::Tag;

constexpr int NewProductsADay = 12, DaysOfNewProducts = 14;

std::vector<int> IdsOf(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& products) {
  std::vector<int> ids;
  for (const auto& product : products) ids.push_back(product->ProductId);
  return ids;
}

std::vector<int> StartingProducts() {
  std::vector<int> ids = IdsOf(CharacterManager::Instance()->DefaultItems());
  const std::vector<int> presets = IdsOf(CharacterManager::Instance()->PresetItems());
  ids.insert(ids.end(), presets.begin(), presets.end());
  return ids;
}

int StartingAmount(Setting currency) {
  return StringExtensions::IntParseFast(Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(currency));
}

// Older versions allowed blanks.
std::string ProperName(std::string name, const std::string& userId) {
  std::erase(name, ' ');
  return name.empty() ? BuildManager::Info().DisplayName + userId.substr(std::min<std::size_t>(3, userId.size()), 4) : name;
}

void InitNewUserData(UserDataService& player) {
  UserData& data = *player.UserData;
  player.LogFirstStat("NewUserLaunchGame");
  data.SetDisplayName(ProperName("", data.UserId()));
  data.SetPlayerLocation(DeviceRegion());
  data.SetInstallBundleVersionCode(BuildManager::Info().BundleVersionCode);
  data.SetInstallApplicationVersion(BuildManager::Info().ApplicationVersion);
  data.SetSession(1);
  data.OwenedProducts = data.EquippedProducts = StartingProducts();
  data.SetFirstLogInDate(TimeManager::Instance()->LastUpdateTime());
  data.SetLastLogInDate(TimeManager::Instance()->LastUpdateTime());
  data.SetCoin(StartingAmount(Setting::INITIAL_COINS));
  data.SetGem(StartingAmount(Setting::INITIAL_GEMS));
  data.SetTicket(StartingAmount(Setting::INITIAL_TICKETS));
  data.SetBestFashionChallengeRanking(-1);
  data.SetBestMakeupChallengeRanking(-1);
  data.SetCurrentRequestId(-1);
  data.SetCurrentBattleId(-1);
  player.SetSetting("NOTIFICATION_START_CHALLENGE", true);
  player.SetSetting("SOUND_EFFECT", true);
  Service<UserPreferenceService>()->SetBool(UserPreferenceTag::SoundEnabled, true);
  player.IsNewDay = true;
  player.LogFirstStat("LevelFunnel_1");
  player.Save(true);
}

// What is said to have happened on a day that is still ahead was noted by a machine whose clock was wrong. Until then the gifts of each
// day, the result of a stage and the offers of that season would be kept from her.
void ForgetDaysAhead(UserData& data, DateTime now) {
  if (now < OpeningDay()) return;  // it is this clock that is wrong
  const DateTime tomorrow = now.AddDays(1), yesterday = now.AddDays(-1), lastStart = data.LastLogInDate();
  const auto mend = [&](DateTime date, void (UserData::*set)(DateTime)) { if (date > tomorrow) (data.*set)(yesterday); };
  if (data.FirstLogInDate() > tomorrow || data.FirstLogInDate() < OpeningDay()) data.SetFirstLogInDate(yesterday);
  mend(data.LastLogInDate(), &UserData::SetLastLogInDate);
  mend(data.LastCollectDailyLoginDate(), &UserData::SetLastCollectDailyLoginDate);
  mend(data.LastCollectDailyBonusDate(), &UserData::SetLastCollectDailyBonusDate);
  mend(data.LastCollectDailySpinWheelDate(), &UserData::SetLastCollectDailySpinWheelDate);
  mend(data.LastCollectAdsGemDate(), &UserData::SetLastCollectAdsGemDate);
  mend(data.LastStylishStashStartDate(), &UserData::SetLastStylishStashStartDate);
  for (const auto& career : data.CareerInfoList)
    if (career->CompleteDate > tomorrow) career->CompleteDate = career->ResultDate = yesterday;
  for (const auto& entry : data.ContestEntityInfoList) entry->CompleteDate = std::min(entry->CompleteDate, tomorrow);
  for (const auto& deal : data.DealThemeObjectList) {
    const bool hasBegunThen = deal->StartDate > tomorrow || (lastStart > tomorrow && deal->EndDate > lastStart);
    if (hasBegunThen) deal->EndDate = DateTime::Min();  // it is still to begin
  }
}

// Nobody is dressed any more for a contest that is over. What she has sent there can still be seen.
void ForgetOutfitsInProgress(UserData& data, DateTime now) {
  for (const auto& entry : data.ContestEntityInfoList) {
    if (entry->vote_ends_date > now) continue;
    entry->PreEnter_equipment_meta = {};
    KeptOutfit::Forget(Format("contest_{0}", entry->contest_id));
  }
  for (const auto& message : data.InBoxObjectList)
    if (message->ContestEntityInfo) message->ContestEntityInfo->PreEnter_equipment_meta = {};
}

void InitOldUserData(UserDataService& player) {
  UserData& data = *player.UserData;
  const DateTime now = TimeManager::Instance()->CurrentTime();
  ForgetDaysAhead(data, now);
  player.IsNewDay = TimeManager::Instance()->IsNewDay(data.LastLogInDate());
  if (player.IsNewDay) {
    data.SetLogInDay(data.LogInDay() + 1);
    data.SetIapAdsWatchCount(0);
  }
  data.SetLastLogInDate(TimeManager::Instance()->LastUpdateTime());
  data.SetDaysInstalled((now - data.FirstLogInDate()).Days());
  data.SetSession(data.Session() + 1);
  player.AddToOwnedItem(false, StartingProducts());
  data.SetDisplayName(ProperName(data.DisplayName(), data.UserId()));
  std::erase_if(data.InBoxObjectList, [](const auto& message) { return !message || message->IsDeleted; });
  ForgetOutfitsInProgress(data, now);
  data.NotifyPropertyFirebaseDirty<&UserData::CareerInfoList>();
  data.NotifyPropertyFirebaseDirty<&UserData::ContestEntityInfoList>();
  data.NotifyPropertyFirebaseDirty<&UserData::DealThemeObjectList>();
  data.SaveList<&UserData::InBoxObjectList>();
}

}  // namespace

void UpdateNewTagsProducts(int day) {
  const auto preferences = Service<UserPreferenceService>().Get();
  std::vector<int> ids = preferences->GetList("DailyNew");
  FilterElementList filters;
  for (const int id : ids)
    filters.push_back(std::make_shared<FilterElementViewModel>(FilterElementViewModel{FilterTag::NotSpecificItem, id}));
  std::vector<int> today;
  const auto& catalogue = Service<AppDataService>();
  for (const auto& product : catalogue->GetNewDailyProducts(catalogue->GetProductCount(), false, filters))
    if (std::ssize(today) < NewProductsADay && ProductPages::IsForAll(*product) && !product->IsLockedByLevel())
      today.push_back(product->ProductId);

  const std::size_t slot = std::size_t(day % DaysOfNewProducts * NewProductsADay);
  if (slot < ids.size())
    ids.erase(ids.begin() + std::ptrdiff_t(slot), ids.begin() + std::ptrdiff_t(std::min(slot + NewProductsADay, ids.size())));
  ids.insert(ids.begin() + std::ptrdiff_t(std::min(slot, ids.size())), today.begin(), today.end());
  preferences->SetList("DailyNew", ids);
}

namespace {

int Today() { return (TimeManager::Instance()->CurrentTime() - DateTime::Min()).Days(); }

EventParameters Describe(const UserDataService& player) {
  const UserData& data = *player.UserData;
  return {{"userID", data.UserId()}, {"userName", data.DisplayName()}, {"installDate", data.FirstLogInDate().ToString()},
          {"sessionNumber", ToText(data.Session())}, {"daysInstalled", ToText(data.DaysInstalled())},
          {"country", data.PlayerLocation().empty() ? "none" : data.PlayerLocation()},
          {"coinAmount", ToText(data.Coin())}, {"gemAmount", ToText(data.Gem())}, {"ticketAmount", ToText(data.Ticket())},
          {"iapSpent", ToText(data.IapSpent())}, {"challengesEntered", ToText(data.ContestEntityInfoList.size())},
          {"challengesResults", ToText(player.SubmittedChallengeCount())}, {"participantScore", ToText(data.ParticipantCount())},
          {"goodScore", ToText(data.GoodCount())}, {"rewardItemScore", ToText(data.RewardItemCount())}};
}

void OnUserDataReady(const std::shared_ptr<UserDataService>& player) {
  const std::string& id = player->UserData->UserId();
  Service<LevelService>() = std::make_shared<LevelService>(player);
  FirebaseCrashlyticsService::Init(id);
  SoundManager::Instance()->CanPlaySound = player->GetSetting("SOUND_EFFECT");
  Service<StatisticsService>()->SetUserParameters(id, [player] { return Describe(*player); });
  At<GameMoment::PlayerIsKnown>::Run();
  EventController::Instance().LogIn();
  const bool knowsNone = Service<UserPreferenceService>()->GetList(UserPreferenceTag::NewProducts).empty();  // she has just signed in
  if (player->IsNewDay || knowsNone) UpdateNewTagsProducts(Today());
}

void WriteTimeLog(const UserData& player) {
  constexpr std::string_view Pattern = "M/d/yyyy h:mm:ss tt";
  const auto log = BuildInfo::TimeLog.Get();
  if (!log) return;
  const std::string row =
      Format("log_in,{0},{1}", DateTime::Now().ToLocal().ToString(Pattern), TimeManager::Instance()->CurrentTime().ToString(Pattern));
  Safely("the time log", [&] { log->LogToTransactionFile(player.Session() > 1 ? Format("{0},{1}", row, player.LogInDay()) : row); });
}

}  // namespace

// Only the record in the cloud tells whether she has ever played: this device may have forgotten it.
void StartViewModel::UserLogIn(const TaskLoader& loader) {
  GameManager::Log("UserLogin");
  if (GameManager::DebugMode) Service<FirebaseRemoteConfigService>()->GetInstanceIdToken();
  const auto take = [this, loader](NetworkStatus status, const std::shared_ptr<UserData>& data) {
    if (status == NetworkStatus::SUCCESS) SetPlayer(loader, data);
    else ShowNoNetworkPopup();
  };
  Service<FirebaseDatabaseService>()->GetUserData(userId_, Weakly(this, take));
}

void StartViewModel::SetPlayer(const TaskLoader& loader, const std::shared_ptr<UserData>& data) {
  const auto player = std::make_shared<::UserDataService>(data);
  try {
    Service<::UserDataService>() = player;
    const bool isNew = data->Session() == 0 && data->FirstLogInDate() == DateTime::Min() && data->OwenedProducts.empty();
    if (isNew) InitNewUserData(*player);  // also after a first start that was cut off
    else InitOldUserData(*player);
    OnUserDataReady(player);
  } catch (const std::exception& error) {
    LogException("setting up the player", error);
    return ShowNoNetworkPopup();
  }
  Finish(loader, "UserLogIn", StatisticsService::LoadFunnel::USER_LOGIN);
  WriteTimeLog(*data);
}
