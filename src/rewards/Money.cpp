#include "rewards/Money.h"

std::vector<RewardData> Money(int coins, int gems, int tickets) {
  std::vector<RewardData> money{{RewardType::Coin, coins}, {RewardType::Gem, gems}, {RewardType::Ticket, tickets}};
  std::erase_if(money, [](const RewardData& part) { return part.Amount < 1; });
  return money;
}
