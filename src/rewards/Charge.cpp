#include "rewards/Charge.h"

#include <algorithm>

#include "rewards/RewardManager.h"
#include "shell/GameManager.h"

bool Charge(TransactionPlace place, const std::vector<RewardData>& price) {
  const auto canPay = [](const RewardData& part) { return RewardManager::CanSpendCurrency(part.RewardType, part.Amount, part.ContentId); };
  const auto pay = [place](const RewardData& part) {
    return part.Amount == 0 || GameManager::Instance()->SpendCurrency(part.RewardType, part.Amount, part.ContentId, place);
  };
  if (std::ranges::all_of(price, canPay)) return std::ranges::all_of(price, pay);
  ShowNotEnough(price);
  return false;
}
