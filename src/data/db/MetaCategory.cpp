#include "data/db/MetaCategory.h"

#include "base/Format.h"
#include "data/Localized.h"
#include "data/localization/MetaCategory.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::MetaCategory> MetaCategory::MetaLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetMetaCategory>(MetaCategoryId); });
}
std::string MetaCategory::LocaleDisplayName() const { return TextOf<&Localization::MetaCategory::DisplayName>(MetaLang()); }
std::string MetaCategory::ImagePath() const { return Format("Images/2x/MetaCategory/{0}.etc2.pvr", SpriteName.value_or("")); }

}  // namespace Tovani::KIV::DB
