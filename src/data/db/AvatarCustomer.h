#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// Somebody who asks for a look. Comes in clothes of their own, which a request starts from.
class AvatarCustomer : public SQLite::Row<AvatarCustomer> {
 public:
  int CustomerId = 0;
  std::optional<std::string> Name;
  std::optional<std::string> PresetProduct;  // ["12", "7"], or nothing
  struct Fields : FieldList<&AvatarCustomer::CustomerId, &AvatarCustomer::Name, &AvatarCustomer::PresetProduct> {};
};

}  // namespace Tovani::KIV::DB
