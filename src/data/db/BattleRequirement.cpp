#include "data/db/BattleRequirement.h"

#include "data/Localized.h"
#include "data/localization/BattleRequirement.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::BattleRequirement> BattleRequirement::ReqLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetBattleRequirementById>(BattleRequirementId); });
}
std::string BattleRequirement::Description() const { return TextOf<&Localization::BattleRequirement::Description>(ReqLang()); }

}  // namespace Tovani::KIV::DB
