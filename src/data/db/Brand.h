#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A house whose clothes the player can wear.
class Brand : public SQLite::Row<Brand> {
 public:
  std::optional<std::string> DisplayName;
  int BrandId = 0;
  int Order = 0;
  int ItemContentType = 0;  // what its products are, to choose brands for a list
  struct Fields : FieldList<&Brand::DisplayName, &Brand::BrandId, &Brand::Order, &Brand::ItemContentType> {};
  struct PrimaryKey : FieldList<&Brand::BrandId> {};

  // Paths below the content root, and without the folder of the pictures.
  std::string ImagePath() const;
  std::string BrandImagePath() const;
  std::string SmallImagePath() const;
  std::string BrandSmallImagePath() const;
  std::string LocaleDisplayName() const;
};

}  // namespace Tovani::KIV::DB
