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

int& AmountOf(RewardType type, std::vector<RewardData>& goods) {
  const auto found = std::ranges::find(goods, type, &RewardData::RewardType);
  return found == goods.end() ? goods.emplace_back(type).Amount : found->Amount;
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
    const int wanted = part.RewardType == RewardType::Ticket ? TicketsAtOnce : part.Amount;
    const auto cost = part.RewardType == RewardType::Gem ? std::optional(wanted) : GemsFor(part.RewardType, wanted, conversions);
    if (!cost) continue;
    AmountOf(part.RewardType, offer.Goods) += wanted, gems += *cost;
    offer.DebugText += part.RewardType == RewardType::Gem
                           ? Format(" gem: {0}", wanted)
                           : Format(" {0}: {1}(gem:{2})", part.RewardType, GetCeiling(part.RewardType, wanted), *cost);
  }
  offer.Item = HeapOf(gems, items);
  const int left = offer.Item ? offer.Item->Gain - gems : 0;
  if (left > 0) AmountOf(RewardType::Gem, offer.Goods) += left;
  if (left < 0) AmountOf(RewardType::Gem, offer.Goods) = offer.Item->Gain;  // more than any heap
  else offer.DebugText += Format("gem left: {0}", left);
  for (RewardData& part : offer.Goods) part.Amount = GetCeiling(part.RewardType, part.Amount);
  return offer;
}
