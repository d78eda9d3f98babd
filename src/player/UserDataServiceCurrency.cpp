#include <algorithm>
#include <limits>

#include "base/Format.h"
#include "base/Log.h"
#include "data/AppDataService.h"
#include "player/UserDataService.h"
#include "shell/EventController.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"

namespace {

struct Purse {
  int (UserData::*held)() const;
  void (UserData::*set)(int);
};

const Purse* PurseOf(CurrencyType type) {
  static constexpr Purse coins{&UserData::Coin, &UserData::SetCoin}, gems{&UserData::Gem, &UserData::SetGem},
      tickets{&UserData::Ticket, &UserData::SetTicket};
  switch (type) {
    case CurrencyType::CURRENCY_COIN: return &coins;
    case CurrencyType::CURRENCY_GEM: return &gems;
    case CurrencyType::CURRENCY_TICKET: return &tickets;
    default: return nullptr;
  }
}

// The sum, when an int can hold it and it isn't below zero. No count of the player's ever is.
std::optional<int> Sum(int held, int change) {
  const std::int64_t sum = std::int64_t(held) + change;
  if (sum >= 0 && sum <= std::numeric_limits<int>::max()) return int(sum);
  LogError(Format("{0} and {1} can't be added to what a player holds", held, change));
  return std::nullopt;
}

bool Change(std::map<int, int>& counts, int key, int value) {
  const auto sum = Sum(counts[key], value);
  if (sum) counts[key] = *sum;
  return sum.has_value();
}

int Count(const std::map<int, int>& counts, int key) {
  const auto found = counts.find(key);
  return found == counts.end() ? 0 : found->second;
}

}  // namespace

int UserDataService::EarnCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta) {
  const Purse* purse = PurseOf(type);
  if (amount < 1) LogWarning(Format("Earn {0} less than 0 from {1}: {2}", type, place, meta));
  if (amount < 1 || !UserData || !purse) return 0;
  const int held = (UserData.get()->*purse->held)();
  const bool isLimited = type == CurrencyType::CURRENCY_TICKET && place != TransactionPlace::Convert && place != TransactionPlace::IAP;
  const std::int64_t limit = isLimited ? GameManager::Instance()->MaxTicket() : 0;  // 0 while it isn't known, too
  if (limit > 0) amount = int(std::clamp<std::int64_t>(limit - held, 0, amount));
  const auto sum = Sum(held, amount);
  if (!sum || amount == 0) return 0;
  (UserData.get()->*purse->set)(*sum);
  return amount;
}

bool UserDataService::SpendCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta) {
  const Purse* purse = PurseOf(type);
  if (!UserData || !purse) return false;
  if (amount < 0) LogError(Format("Spend {0} less than 0 at {1}: {2}", type, place, meta));
  const auto sum = amount < 0 ? std::nullopt : Sum((UserData.get()->*purse->held)(), -amount);
  if (sum) (UserData.get()->*purse->set)(*sum);
  return sum.has_value();
}

bool UserDataService::AddToCollectionCardCount(int collectionId, int value) {
  return UserData && Change(UserData->CollectionCards, collectionId, value);
}
int UserDataService::GetCollectionCardCount(int collectionId) const {
  return UserData ? Count(UserData->CollectionCards, collectionId) : 0;
}
bool UserDataService::AddToSpinWheelCount(int tier, int value) { return UserData && Change(UserData->SpinWheelSpins, tier, value); }
int UserDataService::GetSpinWheelCount(int tier) const { return UserData ? Count(UserData->SpinWheelSpins, tier) : 0; }

bool UserDataService::AddToStickerPoints(int value) {
  const auto sum = UserData ? Sum(UserData->StickerPoints(), value) : std::nullopt;
  if (sum) UserData->SetStickerPoints(*sum);
  return sum.has_value();
}

bool UserDataService::AddToOwnedItem(const std::vector<int>& productIds) {
  if (!UserData) return false;
  auto& owned = UserData->OwenedProducts;
  EventController::Products added;
  const std::size_t before = owned.size();
  const auto catalogue = Service<AppDataService>().Get();
  for (const int id : productIds) {
    if (std::ranges::find(owned, id) != owned.end()) continue;
    owned.push_back(id);
    if (const auto product = catalogue ? catalogue->GetProdcutByProdcutId(id) : nullptr) added.push_back(product);
  }
  if (!added.empty()) EventController::Instance().ProductAdd(std::move(added));
  return owned.size() > before;
}
