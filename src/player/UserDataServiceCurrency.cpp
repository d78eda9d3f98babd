#include <algorithm>
#include <limits>

#include "base/Format.h"
#include "base/Log.h"
#include "contest/ContestService.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "rewards/TicketLimit.h"
#include "shell/ServiceManager.h"

namespace {

struct Purse {
  const int& (UserData::*held)() const;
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

// Counts of one kind, such as the spins of each tier.
template <auto Key, auto Held, class Entry>
bool Change(std::vector<Entry>& entries, int key, int value) {
  auto entry = std::ranges::find(entries, key, Key);
  const auto sum = Sum(entry == entries.end() ? 0 : (*entry).*Held, value);
  if (!sum) return false;
  if (entry == entries.end()) entry = entries.emplace(entry), (*entry).*Key = key;
  (*entry).*Held = *sum;
  return true;
}

template <auto Key, auto Held, class Entry>
int Count(const std::vector<Entry>& entries, int key) {
  const auto entry = std::ranges::find(entries, key, Key);
  return entry == entries.end() ? 0 : (*entry).*Held;
}

}  // namespace

int UserDataService::EarnCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta) {
  const Purse* purse = PurseOf(type);
  if (amount < 1) LogWarning(Format("Earn {0} less than 0 from {1}: {2}", type, place, meta));
  if (amount < 1 || !UserData || !purse) return 0;
  amount = WithinLimit({RewardManager::GetRewardType(type), amount}, place, *UserData).Amount;
  const auto sum = Sum((UserData.get()->*purse->held)(), amount);
  if (!sum || amount == 0) return 0;
  (UserData.get()->*purse->set)(*sum);
  Save(false);
  return amount;
}

bool UserDataService::SpendCurrency(CurrencyType type, int amount, TransactionPlace place, std::string_view meta) {
  const Purse* purse = PurseOf(type);
  if (!UserData || !purse) return false;
  if (amount < 0) LogError(Format("Spend {0} less than 0 at {1}: {2}", type, place, meta));
  const auto sum = amount < 0 ? std::nullopt : Sum((UserData.get()->*purse->held)(), -amount);
  if (!sum) return false;
  (UserData.get()->*purse->set)(*sum);
  if (const auto contests = Service<ContestService>().Get()) contests->CountSpending(type, amount);
  Save(false);
  return true;
}

bool UserDataService::AddToCollectionCardCount(int collectionId, int value) {
  if (!Change<&UserCollection::CollectionId, &UserCollection::CardCount>(UserData->UserCollectionCard, collectionId, value)) return false;
  UserData->SaveList<&UserData::UserCollectionCard>();
  return true;
}
int UserDataService::GetCollectionCardCount(int collectionId) const {
  return Count<&UserCollection::CollectionId, &UserCollection::CardCount>(UserData->UserCollectionCard, collectionId);
}

bool UserDataService::AddToSpinWheelCount(int tier, int value) {
  if (!Change<&UserSpinWheel::SpinTierLevel, &UserSpinWheel::SpinCount>(UserData->UserSpinWheelList, tier, value)) return false;
  UserData->SaveList<&UserData::UserSpinWheelList>();
  return true;
}
int UserDataService::GetSpinWheelCount(int tier) const {
  return Count<&UserSpinWheel::SpinTierLevel, &UserSpinWheel::SpinCount>(UserData->UserSpinWheelList, tier);
}

bool UserDataService::AddToStickerPoints(int value) {
  UserStickerData stickers = UserData->UserStickerData();
  const auto sum = Sum(stickers.StickerPoints, value);
  if (!sum) return false;
  stickers.StickerPoints = *sum;
  UserData->SetUserStickerData(std::move(stickers));
  Save(false);
  return true;
}
