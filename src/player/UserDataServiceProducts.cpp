#include <algorithm>

#include "base/Contains.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "shell/EventController.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"

// What the player owns, rents, likes and wears.

bool UserDataService::AddToOwnedItem(bool save, const std::vector<int>& productIds) {
  auto& owned = UserData->OwenedProducts;
  EventController::Products added;
  const std::size_t before = owned.size();
  const auto catalogue = Service<AppDataService>().Get();
  for (const int id : productIds) {
    if (Contains(owned, id)) continue;
    owned.push_back(id);
    if (HasUsed(id)) SetToUnusedProduct(id);  // what she wore before was lent
    if (const auto product = catalogue ? catalogue->GetProdcutByProdcutId(id) : nullptr) added.push_back(product);
  }
  UserData->NotifyPropertyFirebaseDirty<&UserData::OwenedProducts>();
  UserData->OnPropertyChanged<&UserData::OwenedProducts>();
  if (!added.empty()) EventController::Instance().ProductAdd(std::move(added));
  if (save) Save(false);
  return owned.size() > before;
}

void UserDataService::RemoveFromOwnedItem(const std::vector<int>& productIds) {
  std::erase_if(UserData->OwenedProducts, [&](int id) { return Contains(productIds, id); });
  UserData->SaveList<&UserData::OwenedProducts>();
}

void UserDataService::AddRentedProduct(int productId) {
  auto& rented = UserData->RentedProducts;
  if (Contains(rented, productId)) return;
  rented.push_back(productId);
  UserData->SaveList<&UserData::RentedProducts>();
}

void UserDataService::RemoveRentedProduct(const std::vector<int>& productIds) {
  std::erase_if(UserData->RentedProducts, [&](int id) { return Contains(productIds, id); });
  UserData->SaveList<&UserData::RentedProducts>();
}

bool UserDataService::HasBookmarked(int productId) const {
  return Contains(UserData->BookmarkedProducts, productId);
}

bool UserDataService::ToggleBookmark(int productId) {
  auto& bookmarks = UserData->BookmarkedProducts;
  const bool wasThere = std::erase(bookmarks, productId) > 0;
  if (!wasThere) bookmarks.push_back(productId);
  UserData->SaveList<&UserData::BookmarkedProducts>();
  return !wasThere;
}

void UserDataService::UpdateEquippedItems(const std::vector<int>& productIds) {
  if (std::ranges::is_permutation(UserData->EquippedProducts, productIds)) return;
  UserData->EquippedProducts = productIds;
  UserData->SaveList<&UserData::EquippedProducts>();
}

std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> UserDataService::GetEquippedProductList() const {
  return Service<AppDataService>()->GetProductsByProductId(UserData->EquippedProducts);
}

// Used products

bool UserDataService::HasUsed(int productId) const {
  const DateTime date = GetUsedProductDate(productId);
  return date != Unused() && date != DateTime::Min();
}

DateTime UserDataService::GetUsedProductDate(int productId) const {
  const auto used = UsedProductDic.find(productId);
  return used == UsedProductDic.end() ? Unused() : used->second;
}

void UserDataService::SetToUsedProduct(const std::vector<int>& productIds) {
  const DateTime now = TimeManager::Instance()->CurrentTime();
  auto& marks = UserData->UsedProducts;
  for (const int id : productIds) {
    UsedProductDic[id] = now;
    const auto mark = std::ranges::find(marks, id, &UsedProduct::ProductId);
    if (mark == marks.end()) marks.push_back({id, now});
    else mark->UsedDate = now;
  }
  UserData->SaveList<&UserData::UsedProducts>();
}

void UserDataService::SetToUnusedProduct(int productId) {
  const auto used = UsedProductDic.find(productId);
  if (used == UsedProductDic.end()) return;
  used->second = Unused();
  for (UsedProduct& mark : UserData->UsedProducts)
    if (mark.ProductId == productId) mark.UsedDate = Unused();
  UserData->SaveList<&UserData::UsedProducts>();
}
