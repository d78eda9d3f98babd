#include "shop/MoneyOffer.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "base/Log.h"
#include "data/db/Convertion.h"
#include "data/db/IAP.h"

using Tovani::KIV::DB::IAP;

namespace {

constexpr int TicketsAtOnce = 20;  // however few are missing

void Add(std::vector<RewardData>& goods, RewardType type, int amount) {
  const auto found = std::ranges::find(goods, type, &RewardData::RewardType);
  if (found == goods.end()) goods.push_back({type, amount});
  else found->Amount += amount;
}

// The gems for so much of a currency, at the rate of the smallest exchange that reaches it; none when there is no such exchange.
std::optional<int> GemsFor(RewardType type, int amount, const MoneyOffer::Conversions& conversions) {
  std::shared_ptr<Tovani::KIV::DB::Convertion> best;
  for (const auto& one : conversions) {
    const bool fits = one->SourceRewardTypeEnum() == RewardType::Gem && one->TargetRewardTypeEnum() == type;
    if (fits && one->TargetAmount >= amount && (!best || one->TargetAmount < best->TargetAmount)) best = one;
  }
  if (!best) return LogWarning(Format("No converter found for {0} {1}", amount, type)), std::nullopt;
  return int(float(best->SourceAmount) / float(best->TargetAmount) * float(amount));
}

// The smallest heap of gems that is enough, or the largest there is.
std::shared_ptr<IAP> HeapOf(int gems, const MoneyOffer::Items& items) {
  std::shared_ptr<IAP> enough, largest;
  for (const auto& item : items) {
    if (item->Gain < 1 || item->RewardType() != RewardType::Gem) continue;
    if (item->Gain >= gems && (!enough || item->Gain < enough->Gain)) enough = item;
    if (!largest || item->Gain > largest->Gain) largest = item;
  }
  return enough ? enough : largest;
}

}  // namespace

int MoneyOffer::GetCeiling(RewardType type, int amount) {
  const int step = type == RewardType::Coin ? 100 : type == RewardType::Gem ? 10 : 1;
  return step * int(std::ceil(float(amount) / float(step)));
}

MoneyOffer MoneyOffer::For(const std::vector<RewardData>& missing, const Items& items, const Conversions& conversions) {
  MoneyOffer offer;
  int gems = 0;
  for (const RewardData& part : missing) {
    if (part.Amount < 1) continue;
    if (part.RewardType == RewardType::Gem) Add(offer.Goods, RewardType::Gem, part.Amount), gems += part.Amount;
    const int wanted = part.RewardType == RewardType::Ticket ? TicketsAtOnce : part.Amount;
    const auto cost = part.RewardType == RewardType::Gem ? std::nullopt : GemsFor(part.RewardType, wanted, conversions);
    if (cost) Add(offer.Goods, part.RewardType, GetCeiling(part.RewardType, wanted)), gems += *cost;
  }
  offer.Item = HeapOf(gems, items);
  if (!offer.Item) return offer;
  if (offer.Item->Gain > gems) Add(offer.Goods, RewardType::Gem, offer.Item->Gain - gems);
  for (RewardData& part : offer.Goods) {
    if (part.RewardType != RewardType::Gem) continue;
    if (offer.Item->Gain < gems) part.Amount = offer.Item->Gain;  // more than any heap
    part.Amount = GetCeiling(part.RewardType, part.Amount);
  }
  return offer;
}
