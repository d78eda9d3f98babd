#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

class Product;

// Somebody who asks for a look. Comes in clothes of their own, which a request starts from.
class AvatarCustomer : public SQLite::Row<AvatarCustomer> {
 public:
  int CustomerId = 0;
  std::optional<std::string> Name;
  std::optional<std::string> PresetProduct;  // ["12", "7"], or nothing
  struct Fields : FieldList<&AvatarCustomer::CustomerId, &AvatarCustomer::Name, &AvatarCustomer::PresetProduct> {};

  std::string PortraitPath() const;  // below the content root
  // The products of PresetProduct that exist; a text that is no list of ids throws.
  std::vector<std::shared_ptr<Product>> PresetProductList() const;
  std::vector<int> PresetProductIdListWithZeroCost() const;

 private:
  RememberedList<Product> presetProducts_;
};

}  // namespace Tovani::KIV::DB
