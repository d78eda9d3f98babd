#include "base/Log.h"
#include "base/NameOf.h"
#include "core/extensions/StringExtensions.h"
#include "rewards/RewardManager.h"

RewardType RewardManager::GetRewardType(CurrencyType ct) {
  if (ct <= CurrencyType::CURRENCY_TICKET) return RewardType(ct);  // with the same numbers
  LogError("CANNOT CONVERT CurrencyType: " + ToText(ct));
  return RewardType::None;
}

bool RewardManager::IsCountable(RewardType type) {
  return type != RewardType::None && type != RewardType::Product && type != RewardType::Sticker;
}

RewardType RewardManager::GetRewardType(std::string_view enumString) {
  if (enumString.empty()) return LogWarning("Empty Type"), RewardType::None;
  if (const auto named = Parse<RewardType>(Trimmed(enumString))) return *named;
  if (const auto number = ParseInt(enumString)) return RewardType(*number);

  static constexpr std::pair<std::string_view, RewardType> keywords[] = {
      {"coin", RewardType::Coin}, {"gem", RewardType::Gem}, {"ticket", RewardType::Ticket}, {"prod", RewardType::Product},
      {"card", RewardType::CollectionCard}, {"spin", RewardType::SpinWheel}, {"bot", RewardType::BookOfTreasureToken},
      {"stickerpoint", RewardType::StickerPoint}, {"sticker", RewardType::Sticker}};
  const std::string lower = StringExtensions::ToLower(enumString);
  for (const auto& [keyword, type] : keywords)
    if (lower.find(keyword) != std::string::npos) return type;
  LogError("CANNOT CONVERT RewardType: " + lower);
  return RewardType::None;
}
