#include "rewards/CurrencyTool.h"

#include "core/extensions/StringExtensions.h"

CurrencyType CurrencyTool::GetCurrencyType(std::string_view name) {
  const std::string lower = StringExtensions::ToLower(name);
  const auto has = [&](std::string_view part) { return lower.find(part) != std::string::npos; };
  if (has("coin") || has("cash")) return CurrencyType::CURRENCY_COIN;
  if (has("gem")) return CurrencyType::CURRENCY_GEM;
  if (has("ticke")) return CurrencyType::CURRENCY_TICKET;
  if (has("key")) return CurrencyType::CURRENCY_KEY;
  return CurrencyType::CURRENCY_NONE;
}

std::string_view CurrencyTool::GetCurrencyIcon(CurrencyType type) {
  switch (type) {
    case CurrencyType::CURRENCY_COIN: return "coins";
    case CurrencyType::CURRENCY_GEM: return "gems";
    case CurrencyType::CURRENCY_TICKET: return "tickets";
    case CurrencyType::CURRENCY_KEY: return "btn_cross";
    default: return "";
  }
}

std::string_view CurrencyTool::GetCurrencyIconDetail(CurrencyType type) {
  switch (type) {
    case CurrencyType::CURRENCY_COIN: return "coins_detail";
    case CurrencyType::CURRENCY_GEM: return "gems_detail";
    case CurrencyType::CURRENCY_TICKET: return "tickets_detail";
    case CurrencyType::CURRENCY_KEY: return "btn_cross";
    case CurrencyType::STASH_GEM: return "stash_full";
    default: return "";
  }
}

CurrencyType CurrencyTool::GetCurrencyType(RewardType type) {
  switch (type) {
    case RewardType::Coin: return CurrencyType::CURRENCY_COIN;
    case RewardType::Gem: return CurrencyType::CURRENCY_GEM;
    case RewardType::Ticket: return CurrencyType::CURRENCY_TICKET;
    default: return CurrencyType::CURRENCY_NONE;
  }
}

int CurrencyTool::InCoins(CurrencyType type, int price) {
  constexpr int CoinsForGem = 30;  // as the shop exchanges them
  return type == CurrencyType::CURRENCY_GEM ? price * CoinsForGem : price;
}
