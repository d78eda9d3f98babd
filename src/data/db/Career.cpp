#include "data/db/Career.h"

#include "base/Format.h"
#include "challenges/CareerService.h"
#include "data/AppDataService.h"
#include "data/Localized.h"
#include "data/db/CareerCondition.h"
#include "data/db/CareerHint.h"
#include "data/db/CareerRequirement.h"
#include "data/db/Presets.h"
#include "data/localization/Career.h"
#include "player/PlayerRecord.h"
#include "shell/TimeManager.h"

namespace Tovani::KIV::DB {

namespace {
auto Careers() { return Service<CareerService>().operator->(); }
}

std::string Career::MoodboardPath() const { return Format("Images/2x/Career/moodboard/{0}.etc2.pvr", CareerId); }
std::string Career::MoodboardIconPath() const { return Format("Images/2x/Career/moodboard/icon/{0}.etc2.pvr", CareerId); }
std::string Career::FashionPath() const { return Format("Images/2x/Career/fashion/{0}.etc2.pvr", CareerId); }

std::shared_ptr<Localization::Career> Career::CareerLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetCareerById>(CareerId); });
}
std::string Career::Title() const { return TextOf<&Localization::Career::Title>(CareerLang()); }
std::string Career::Description() const { return TextOf<&Localization::Career::Description>(CareerLang()); }
std::string Career::ShortDescription() const { return TextOf<&Localization::Career::ShortDescription>(CareerLang()); }

std::shared_ptr<::CareerInfo> Career::CareerInfo() const {
  if (const auto known = PlayerRecord<&UserDataService::CareerInfoDic>(CareerId)) return known;
  return Careers()->CreateCareerInfo(*this, CareerStatus::LOCK, true);
}

bool Career::IsWaitingForResult() const {
  const auto info = CareerInfo();
  return info->Status == CareerStatus::SUBMITED && info->ResultDate > TimeManager::Instance()->CurrentTime();
}

std::vector<std::shared_ptr<CareerHint>> Career::CareerHintList() const {
  return hints_.Or([this] { return Careers()->GetCareerHintListByCareerId(CareerId); });
}
std::vector<std::shared_ptr<DB::CareerCondition>> Career::CareerCondition() const {
  return conditions_.Or([this] { return Careers()->GetCareerConditionListByCareerId(CareerId); });
}
std::vector<std::shared_ptr<CareerRequirement>> Career::CareerRequirementList() const {
  return requirements_.Or([this] { return Careers()->GetCareerRequirementListByCareerId(CareerId); });
}

std::shared_ptr<Product> Career::RewardProduct() const {
  return RewardProductId > 0 ? Service<AppDataService>()->GetProdcutByProdcutId(RewardProductId) : nullptr;
}

std::vector<std::shared_ptr<Category>> Career::PresetCategory() const {
  return presetCategories_.Or([this]() -> std::vector<std::shared_ptr<Category>> {
    const auto ids = PresetIds(PresetCategoryString);
    if (ids.empty()) return {};
    return Service<AppDataService>()->GetCategoryById(ids);
  });
}
std::vector<std::shared_ptr<Product>> Career::PresetProduct() const {
  return presetProducts_.Or([this] { return PresetProducts(PresetProductString); });
}

}  // namespace Tovani::KIV::DB
