#include "data/db/Battle.h"

#include "base/Format.h"
#include "challenges/BattleService.h"
#include "core/extensions/StringExtensions.h"
#include "data/Localized.h"
#include "data/db/BattleRequirement.h"
#include "data/localization/Battle.h"
#include "player/PlayerRecord.h"
#include "shell/GameManager.h"

namespace Tovani::KIV::DB {

namespace {
auto Battles() { return Service<BattleService>().operator->(); }
}

std::string Battle::MoodboardPath() const { return Format("Images/2x/Request/moodboard/{0}.etc2.pvr", BattleId); }
std::string Battle::FashionPath() const { return Format("Images/2x/Request/fashion/{0}.etc2.pvr", BattleId); }

std::shared_ptr<Localization::Battle> Battle::BattleLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetBattleById>(BattleId); });
}
std::string Battle::Title() const { return TextOf<&Localization::Battle::Title>(BattleLang()); }
std::string Battle::Description() const { return TextOf<&Localization::Battle::Description>(BattleLang()); }
std::string Battle::ShortDescription() const { return TextOf<&Localization::Battle::ShortDescription>(BattleLang()); }

std::string Battle::RichShowDescription() const {
  const auto lang = BattleLang();
  return ConvertToRichText(lang ? lang->Description : std::nullopt);
}

std::string Battle::ConvertToRichText(const std::optional<std::string>& text) const {
  if (text) return StringExtensions::ReplaceAll(StringExtensions::ReplaceAll(*text, "/", "<b>"), "\\", "</b>");
  LogError("A battle has no description");
  GameManager::LogWarning(Format("{0} error.", BattleId));
  return {};
}

// Whoever hears of the change finds the record stored: a list that asks each battle for its record would otherwise go round.
std::shared_ptr<::BattleInfo> Battle::BattleInfo() const {
  if (const auto known = PlayerRecord<&UserDataService::BattleInfoDic>(BattleId)) return known;
  const auto battles = Battles();
  const auto info = battles->CreateBattleInfo(*this, BattleStatus::LOCK, false);
  Service<UserDataService>()->UpdateBattleInfo(info);
  battles->OnPropertyChanged<&BattleService::BattleListChanged>();
  return info;
}

std::vector<std::shared_ptr<BattleRequirement>> Battle::BattleRequirementList() const {
  return requirements_.Or([this] { return Battles()->GetBattleRequirementListByBattleId(BattleId); });
}
std::vector<std::shared_ptr<BattleRequirement>> Battle::BattleBonusList() const {
  return bonuses_.Or([this] { return Battles()->GetBattleBonusListByBattleId(BattleId); });
}
std::vector<std::shared_ptr<BattleRequirement>> Battle::BattleRestrictionList() const {
  return restrictions_.Or([this] { return Battles()->GetBattleRestrictionListByBattleId(BattleId); });
}

}  // namespace Tovani::KIV::DB
