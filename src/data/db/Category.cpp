/*
 * Corrects a category's tab while its row is read, and builds its picture paths and its translated
 * name.
 */
#include "data/db/Category.h"

#include "base/Format.h"
#include "data/Localized.h"

namespace Tovani::KIV::DB {

// Bikinis are fashion, whatever the table says; their id comes first.
void Category::SetInt(std::string_view member, std::int32_t value) {
  // The table's number is dropped for id 45 only: a 3 (POSE) is stored as 1 (FASHION).
  const bool bikinis = member == NameOf<&Category::UITabGroup>() && CategoryId == Bikinis;
  Assign(member, bikinis ? int(CategoryUITabGroupEnum::FASHION) : value);
}

std::string Category::ImagePath() const { return Format("Category/{0}.etc2.pvr", SpriteName.value_or("")); }
std::string Category::CategoryImagePath() const { return "Images/2x/" + ImagePath(); }
std::string Category::LocaleDisplayName() const { return Localized<&LocalizationService::GetCategoryDisplayName>(CategoryId); }

CategoryUITabGroupEnum Category::UITabGroupEnum() const {
  const auto group = CategoryUITabGroupEnum(UITabGroup);
  // The cast accepts numbers without an enumerator, such as 7; their empty name gives them away.
  return NameOf(group).empty() ? CategoryUITabGroupEnum::NONE : group;
}

}  // namespace Tovani::KIV::DB
