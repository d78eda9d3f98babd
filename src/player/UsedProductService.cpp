#include "player/UsedProductService.h"

#include "player/UserDataService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

namespace {

TimeSpan RefreshTime() {
  using Setting = FirebaseRemoteConfigService::Tag;
  const auto days = Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(Setting::USED_PRODUCT_REFRESH_DAY);
  return TimeSpan::FromDays(double(days.LongValue()));
}

}  // namespace

bool UsedProductService::HasUsed(int productId) const { return Service<UserDataService>()->HasUsed(productId); }
DateTime UsedProductService::GetUsedProductDate(int productId) const {
  return Service<UserDataService>()->GetUsedProductDate(productId);
}
void UsedProductService::SetToUsedProduct(const std::vector<int>& productIds) { Service<UserDataService>()->SetToUsedProduct(productIds); }
void UsedProductService::SetToUnusedProduct(int productId) {
  Service<UserDataService>()->SetToUnusedProduct(productId);
}

std::vector<int> UsedProductService::GetUsedProductIdList() const {
  std::vector<int> ids;
  for (const auto& [id, date] : Service<UserDataService>()->UsedProductDic) ids.push_back(id);
  return ids;
}

TimeSpan UsedProductService::GetRefreshRemainTime(int productId) const {
  const DateTime used = GetUsedProductDate(productId);
  return used == UserDataService::Unused() ? TimeSpan() : used + RefreshTime() - TimeManager::Instance()->CurrentTime();
}

float UsedProductService::GetRefreshRemainTimePercent(int productId) const {
  const TimeSpan whole = RefreshTime();
  return whole.ticks == 0 ? 0 : float(GetRefreshRemainTime(productId).TotalSeconds() / whole.TotalSeconds());
}
