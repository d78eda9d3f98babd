#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// One product of a deal.
class DealContent : public SQLite::Row<DealContent> {
 public:
  int DealContentId = 0;
  int DealId = 0;
  int ProductId = 0;
  struct Fields : FieldList<&DealContent::DealContentId, &DealContent::DealId, &DealContent::ProductId> {};
};

}  // namespace Tovani::KIV::DB
