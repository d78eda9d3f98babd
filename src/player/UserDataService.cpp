#include "player/UserDataService.h"

#include <algorithm>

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
