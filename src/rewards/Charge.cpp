#include "rewards/Charge.h"

#include <algorithm>

#include "shell/GameManager.h"

bool Charge(TransactionPlace place, const std::vector<RewardData>& price) {
  const auto pay = [&](const RewardData& part, bool checkOnly) {
    bool canPay = true;
    if (part.Amount > 0)
      GameManager::Instance()->SpendCurrency(part.RewardType, part.Amount, part.ContentId, [&](bool paid) { canPay = paid; }, place,
                                             {checkOnly});
    return canPay;
  };
  return std::ranges::all_of(price, [&](const auto& part) { return pay(part, true); }) &&
         std::ranges::all_of(price, [&](const auto& part) { return pay(part, false); });
}
