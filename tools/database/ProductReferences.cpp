#include "ProductReferences.h"

#include "base/Format.h"
#include "rewards/RewardType.h"

void ProductReferences::Import() {
  ForEachRow([this] {
    if (!type_.empty() && Value<int>(type_) != int(RewardType::Product)) return;
    const int product = Value<int>(product_);
    const auto [first, isNew] = LineOf.emplace(product, Line());
    if (!isNew && !type_.empty()) Fail(product_, Format("product {0} stands in line {1} already", product, first->second));
  });
}
