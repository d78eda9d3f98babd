#include "player/UserDataService.h"

#include <algorithm>
#include <cstdio>

#include "base/Contains.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Utf8.h"
#include "base/io/WholeFile.h"
#include "core/extensions/StringExtensions.h"
#include "player/UserPreferenceService.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"

namespace {

// The first of two records with one id is the player's.
template <auto Id, class Info>
void Index(const std::vector<std::shared_ptr<Info>>& list, std::map<int, std::shared_ptr<Info>>& byId) {
  for (const auto& info : list) byId.emplace(std::invoke(Id, *info), info);
}

std::string HintKey(int careerId) { return Format("Career{0}", careerId); }

}  // namespace

UserDataService::UserDataService(std::shared_ptr<::UserData> player) : UserData(std::move(player)) {
  Index<&ContestEntityInfo::contest_id>(UserData->ContestEntityInfoList, ContestEntityInfoDic);
  Index<&Tovani::KIV::DB::ContestGoalInfo::ContestGoalId>(UserData->ContestGoalInfoList, ContestGoalInfoDic);
  Index<&CareerInfo::CareerId>(UserData->CareerInfoList, CareerInfoDic);
  Index<&RequestInfo::RequestId>(UserData->RequestInfoList, RequestInfoDic);
  Index<&BattleInfo::BattleId>(UserData->BattleInfoList, BattleInfoDic);
  Index<&DealThemeObject::DealThemeId>(UserData->DealThemeObjectList, DealThemeObjectDic);
  for (const auto& purchase : UserData->IAPObjectList) IAPObjectDic.emplace(purchase->IdString(), purchase);
  for (const auto& used : UserData->UsedProducts) UsedProductDic.emplace(used.ProductId, used.UsedDate);
}

// Records

template <auto List, auto Index, auto Id, class Info>
void UserDataService::Store(const std::shared_ptr<Info>& info) {
  auto& list = UserData.get()->*List;
  const auto same = std::ranges::find(list, std::invoke(Id, *info), [](const auto& other) { return std::invoke(Id, *other); });
  if (same == list.end()) list.push_back(info);
  else *same = info;
  (this->*Index)[std::invoke(Id, *info)] = info;
  UserData->SaveList<List>();
}

void UserDataService::UpdateContestEntityInfo(const std::shared_ptr<ContestEntityInfo>& info) {
  if (!info) return LogError("ContestEntityInfo == null");
  Store<&UserData::ContestEntityInfoList, &UserDataService::ContestEntityInfoDic, &ContestEntityInfo::contest_id>(info);
}
void UserDataService::UpdateContestGoalInfo(const std::shared_ptr<Tovani::KIV::DB::ContestGoalInfo>& info) {
  Store<&UserData::ContestGoalInfoList, &UserDataService::ContestGoalInfoDic, &Tovani::KIV::DB::ContestGoalInfo::ContestGoalId>(info);
}
void UserDataService::UpdateCareerInfo(const std::shared_ptr<CareerInfo>& info) {
  Store<&UserData::CareerInfoList, &UserDataService::CareerInfoDic, &CareerInfo::CareerId>(info);
}
void UserDataService::UpdateRequestInfo(const std::shared_ptr<RequestInfo>& info) {
  Store<&UserData::RequestInfoList, &UserDataService::RequestInfoDic, &RequestInfo::RequestId>(info);
}
void UserDataService::UpdateBattleInfo(const std::shared_ptr<BattleInfo>& info) {
  Store<&UserData::BattleInfoList, &UserDataService::BattleInfoDic, &BattleInfo::BattleId>(info);
}
void UserDataService::UpdateDealThemeObject(const std::shared_ptr<DealThemeObject>& state) {
  Store<&UserData::DealThemeObjectList, &UserDataService::DealThemeObjectDic, &DealThemeObject::DealThemeId>(state);
}
void UserDataService::UpdateIAPObject(const std::shared_ptr<IAPObject>& purchase) {
  Store<&UserData::IAPObjectList, &UserDataService::IAPObjectDic, &IAPObject::IdString>(purchase);
}

std::shared_ptr<ContestEntityInfo> UserDataService::GetContestEntityInfo(int contestId) const {
  const auto found = ContestEntityInfoDic.find(contestId);
  return found == ContestEntityInfoDic.end() ? nullptr : found->second;
}

std::string UserDataService::GetIAPUniqueString(IAPType type, std::string_view id) { return Format("{0}_{1}", type, id); }

void UserDataService::UpdateCurrentRequestId(int id) { UserData->SetCurrentRequestId(id), Save(false); }
void UserDataService::UpdateCurrentBattleId(int id) { UserData->SetCurrentBattleId(id), Save(false); }

std::vector<int> UserDataService::GetUnlockedCareerHintIdByCareerId(int careerId) const {
  const auto hints = UserData->UnlockedHintIdDic.find(HintKey(careerId));
  return hints == UserData->UnlockedHintIdDic.end() ? std::vector<int>() : hints->second;
}
bool UserDataService::IsUnlockedCareerHint(int careerId, int hintId) const {
  return Contains(GetUnlockedCareerHintIdByCareerId(careerId), hintId);
}
void UserDataService::UpdateUnlockedCareerHintId(int careerId, int hintId) {
  auto& hints = UserData->UnlockedHintIdDic[HintKey(careerId)];
  if (!Contains(hints, hintId)) hints.push_back(hintId);
  UserData->SaveList<&UserData::UnlockedHintIdDic>();
}

// The inbox

void UserDataService::UpdateInBoxObject(const std::vector<std::shared_ptr<InBoxObject>>& messages) {
  auto& inbox = UserData->InBoxObjectList;
  for (const auto& message : messages) {
    const auto same = std::ranges::find(inbox, message->Id, &InBoxObject::Id);
    if (same == inbox.end()) inbox.push_back(message);
    else *same = message;
  }
  UserData->SaveList<&UserData::InBoxObjectList>();
}

void UserDataService::RemoveInBoxObject(const InBoxObject& message) {
  const auto& inbox = UserData->InBoxObjectList;
  const auto same = std::ranges::find(inbox, message.Id, &InBoxObject::Id);
  if (same == inbox.end()) return;
  (*same)->IsDeleted = true;
  if (!IsClosedInBoxId(message.Id)) UserData->ClosedInBoxIds.push_back(message.Id);
  UserData->NotifyPropertyFirebaseDirty<&UserData::ClosedInBoxIds>();
  UserData->SaveList<&UserData::InBoxObjectList>();
}

bool UserDataService::IsClosedInBoxId(const std::string& id) const {
  return Contains(UserData->ClosedInBoxIds, id);
}

void UserDataService::KeepInBoxPolls(const std::set<std::string>& offered) {
  const auto isOver = [&](const auto& message) { return message->Poll && !offered.contains(message->Poll->PollId); };
  if (std::erase_if(UserData->InBoxObjectList, isOver) > 0) UserData->SaveList<&UserData::InBoxObjectList>();
}

// Settings and first times

bool UserDataService::GetSetting(const std::string& key) {
  auto& settings = UserData->Settings;
  if (!settings.Contains(key)) {
    settings.Add(key, key == "SOUND_EFFECT" ? "true" : "false");
    UserData->NotifyPropertyFirebaseDirty<&UserData::Settings>();
  }
  return StringExtensions::ToBool(*settings.Find(key));
}

void UserDataService::SetSetting(const std::string& key, bool enable) {
  UserData->Settings.Set(key, ToText(enable));
  UserData->SaveList<&UserData::Settings>();
}

bool UserDataService::LogFirstStat(const std::string& name, const EventParameters& parameters) {
  if (const std::string* known = UserData->FirstTimeStats.Find(name); known && StringExtensions::ToBool(*known)) return false;
  UserData->FirstTimeStats.Set(name, "true");
  Service<StatisticsService>()->LogEvent(name, parameters);
  UserData->SaveList<&UserData::FirstTimeStats>();
  return true;
}

// Counts

bool UserDataService::HasDailyBonus() const {
  return TimeManager::Instance()->CurrentTime() > UserData->LastCollectDailyBonusDate().AddDays(1);
}

int UserDataService::SubmittedChallengeCount() const {
  return UserData->JoinedFashionChallengeCount() + UserData->JoinedMakeupChallengeCount() + UserData->JoinedDailyChallengeCount();
}

void UserDataService::AddVoteCount() {
  UserData->SetVoteCount(VoteCount() + 1);
  Save(false);
  OnPropertyChanged<&UserDataService::VoteCount>();
}

// Watched films

namespace {

constexpr std::string_view RentDate = "LastWatchRentAdsDate", RentCount = "dailyWatchedRentAdsCount";
constexpr std::string_view GiftDate = "LastWatchGiftBtnAdsDate", GiftCount = "dailyWatchedGiftBtnAdsCount";

void CountFilm(int count, std::string_view countKey, std::string_view dateKey) {
  UserDataService::SetWatchAdsDate(DateTime::Now(), dateKey);
  Service<UserPreferenceService>()->SetInt(countKey, count);
}

}  // namespace

DateTime UserDataService::GetLastWatchAdsDate(std::string_view key) {
  const auto last = DateTime::Parse(Service<UserPreferenceService>()->GetString(key));
  return last && *last < DateTime::Now().AddDays(1) ? *last : DateTime::Min();  // later when the machine's clock was wrong
}
void UserDataService::SetWatchAdsDate(DateTime time, std::string_view key) {
  Service<UserPreferenceService>()->SetString(key, time.ToIso());
}

int UserDataService::DailyWatchedRentAdCount() const {
  const bool wasToday = GetLastWatchAdsDate(RentDate).ToLocal().Date() >= DateTime::Now().ToLocal().Date();
  return wasToday ? Service<UserPreferenceService>()->GetInt(RentCount) : 0;
}
void UserDataService::SetDailyWatchedRentAdCount(int count) { CountFilm(count, RentCount, RentDate); }

int UserDataService::DailyWatchedGiftBtnAdCount() const {
  return DailyWatchedGiftCDTimeSpan().ticks > 0 ? Service<UserPreferenceService>()->GetInt(GiftCount) : 0;
}
void UserDataService::SetDailyWatchedGiftBtnAdCount(int count) { CountFilm(count, GiftCount, GiftDate); }
TimeSpan UserDataService::DailyWatchedGiftCDTimeSpan() const { return GetLastWatchAdsDate(GiftDate).AddDays(1) - DateTime::Now(); }

// For the support

namespace {

// Whoever opens it there sees "?" for each letter, or half of a rare one, that isn't plain ASCII.
std::string PlainLetters(const std::string& text) {
  std::string plain;
  for (const char32_t letter : ToLetters(text)) plain += letter < 128 ? std::string(1, char(letter)) : letter < 0x10000 ? "?" : "??";
  return plain;
}

}  // namespace

std::string UserDataService::LocalDBPath() { return ProjectPath::SAVE_PATH() + "userdb"; }
void UserDataService::CopyToLocal() const {
  std::string record = UserData->ToJson();
  for (const auto& purchase : UserData->IAPObjectList)
    for (const std::string& receipt : purchase->Receipts()) record = ReplaceAll(std::move(record), JsonQuoted(receipt), "\"\"");
  WriteWholeFile(LocalDBPath(), PlainLetters(record), FileAccess::OwnerOnly);
}
void UserDataService::DeleteLocal() { std::remove(LocalDBPath().c_str()); }
