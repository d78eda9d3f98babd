#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// Products that are sold together, within a theme.
class Deal : public SQLite::Row<Deal> {
 public:
  int DealId = 0;
  int DealThemeId = 0;
  int PreviewProductId = 0;
  int ItemCount = 0;
  std::optional<std::string> Price;  // "$4.99"
  std::optional<std::string> Sku;
  int Order = 0;
  struct Fields : FieldList<&Deal::DealId, &Deal::DealThemeId, &Deal::PreviewProductId, &Deal::ItemCount, &Deal::Price,
                            &Deal::Sku, &Deal::Order> {};
};

}  // namespace Tovani::KIV::DB
