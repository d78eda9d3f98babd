#include "data/db/Brand.h"

#include "base/Format.h"
#include "data/Localized.h"

namespace Tovani::KIV::DB {

std::string Brand::ImagePath() const { return Format("Brand/{0}.etc2.pvr", BrandId); }
std::string Brand::BrandImagePath() const { return "Images/2x/" + ImagePath(); }
std::string Brand::SmallImagePath() const { return Format("Brand/{0}b.etc2.pvr", BrandId); }
std::string Brand::BrandSmallImagePath() const { return "Images/2x/" + SmallImagePath(); }
std::string Brand::LocaleDisplayName() const { return Localized<&LocalizationService::GetBrandDisplayName>(BrandId); }

}  // namespace Tovani::KIV::DB
