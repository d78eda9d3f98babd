/*
 * Gives a hint its translated text, tells whether the player has it and works out which currency
 * it costs. The text comes from a record remembered in lang_, while ownership and currency are
 * worked out again on each call.
 */
#include "data/db/CareerHint.h"

#include "data/Localized.h"
#include "data/localization/CareerHint.h"
#include "player/UserDataService.h"
#include "rewards/CurrencyTool.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::CareerHint> CareerHint::CareerHintLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetCareerHintById>(CareerHintId); });
}
std::string CareerHint::HintMessage() const { return TextOf<&Localization::CareerHint::HintMessage>(CareerHintLang()); }

bool CareerHint::IsUnlocked() const {
  // With no player service to ask, the hint counts as locked.
  const auto player = Service<UserDataService>().Get();
  return player && player->IsUnlockedCareerHint(CareerId, CareerHintId);
}
::CurrencyType CareerHint::CurrencyTypeEnum() const { return CurrencyTool::GetCurrencyType(CurrencyType.value_or("")); }
std::string_view CareerHint::CurrencyIcon() const { return CurrencyTool::GetCurrencyIcon(CurrencyTypeEnum()); }

}  // namespace Tovani::KIV::DB
