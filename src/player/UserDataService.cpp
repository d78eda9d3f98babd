#include "player/UserDataService.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Log.h"
#include "challenges/BattleInfo.h"
#include "challenges/CareerInfo.h"
#include "challenges/RequestInfo.h"
#include "contest/ContestEntityInfo.h"
#include "data/db/ContestGoalInfo.h"
#include "shop/IAPObject.h"

bool UserDataService::HasBookmarked(int productId) const {
  return UserData && std::ranges::find(UserData->BookmarkedProducts, productId) != UserData->BookmarkedProducts.end();
}

bool UserDataService::ToggleBookmark(int productId) {
  if (!UserData) return false;
  auto& bookmarks = UserData->BookmarkedProducts;
  if (std::erase(bookmarks, productId) > 0) return false;
  bookmarks.push_back(productId);
  return true;
}

bool UserDataService::GetSetting(const std::string& key) {
  if (!UserData) return false;
  if (!UserData->Settings.Contains(key)) UserData->Settings.Add(key, key == "SOUND_EFFECT" ? "true" : "false");
  return *UserData->Settings.Find(key) == "true";
}

bool UserDataService::HasUsed(int productId) const {
  const DateTime date = GetUsedProductDate(productId);
  return date != Unused() && date != DateTime::Min();
}

DateTime UserDataService::GetUsedProductDate(int productId) const {
  const auto used = UsedProductDic.find(productId);
  return used == UsedProductDic.end() ? Unused() : used->second;
}

void UserDataService::SetToUnusedProduct(int productId) {
  if (const auto used = UsedProductDic.find(productId); used != UsedProductDic.end()) used->second = Unused();
}

void UserDataService::UpdateContestEntityInfo(const std::shared_ptr<ContestEntityInfo>& info) {
  if (!info) return LogError("ContestEntityInfo == null");
  ContestEntityInfoDic[info->contest_id] = info;
}
void UserDataService::UpdateContestGoalInfo(const std::shared_ptr<Tovani::KIV::DB::ContestGoalInfo>& info) {
  ContestGoalInfoDic[info->ContestGoalId] = info;
}
void UserDataService::UpdateCareerInfo(const std::shared_ptr<CareerInfo>& info) { CareerInfoDic[info->CareerId] = info; }
void UserDataService::UpdateRequestInfo(const std::shared_ptr<RequestInfo>& info) { RequestInfoDic[info->RequestId] = info; }
void UserDataService::UpdateBattleInfo(const std::shared_ptr<BattleInfo>& info) { BattleInfoDic[info->BattleId] = info; }

std::string UserDataService::GetIAPUniqueString(IAPType type, std::string_view id) { return Format("{0}_{1}", type, id); }

int UserDataService::SubmittedChallengeCount() const {
  if (!UserData) return 0;
  return UserData->JoinedFashionChallengeCount + UserData->JoinedMakeupChallengeCount + UserData->JoinedDailyChallengeCount;
}

bool UserDataService::IsUnlockedCareerHint(int careerId, int hintId) const {
  if (!UserData) return false;
  const auto hints = UserData->UnlockedHintIdDic.find(Format("Career{0}", careerId));
  return hints != UserData->UnlockedHintIdDic.end() && std::ranges::find(hints->second, hintId) != hints->second.end();
}
