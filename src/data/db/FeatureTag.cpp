#include "data/db/FeatureTag.h"

#include "base/Format.h"
#include "data/Localized.h"

namespace Tovani::KIV::DB {

std::string FeatureTag::Thumbnail() const { return Format("FeatureTag/icon/{0}.etc2.pvr", FeatureTagId); }
std::string FeatureTag::FeatureTagThumbnail() const { return "Images/2x/" + Thumbnail(); }
std::string FeatureTag::LocaleDisplayName() const {
  return Localized<&LocalizationService::GetFeatureTagDisplayName>(FeatureTagId);
}

}  // namespace Tovani::KIV::DB
