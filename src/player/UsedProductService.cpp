#include "player/UsedProductService.h"

#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

bool UsedProductService::HasUsed(int productId) const { return ServiceManager::Instance().UserDataService->HasUsed(productId); }
DateTime UsedProductService::GetUsedProductDate(int productId) const {
  return ServiceManager::Instance().UserDataService->GetUsedProductDate(productId);
}
void UsedProductService::SetToUnusedProduct(int productId) {
  ServiceManager::Instance().UserDataService->SetToUnusedProduct(productId);
}

std::vector<int> UsedProductService::GetUsedProductIdList() const {
  std::vector<int> ids;
  for (const auto& [id, date] : ServiceManager::Instance().UserDataService->UsedProductDic) ids.push_back(id);
  return ids;
}
