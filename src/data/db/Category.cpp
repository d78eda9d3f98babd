#include "data/db/Category.h"

namespace Tovani::KIV::DB {

// Bikinis are fashion, whatever the table says; their id comes first.
void Category::SetInt(std::string_view member, std::int32_t value) {
  const bool bikinis = member == NameOf<&Category::UITabGroup>() && CategoryId == Bikinis;
  Assign(member, bikinis ? int(CategoryUITabGroupEnum::FASHION) : value);
}

}  // namespace Tovani::KIV::DB
