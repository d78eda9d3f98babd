#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The texts of a pack in the store.
class IAPPack : public SQLite::Row<IAPPack> {
 public:
  int IAPPackId = 0;
  std::optional<std::string> Name, Description;
  struct Fields : FieldList<&IAPPack::IAPPackId, &IAPPack::Name, &IAPPack::Description> {};
};

}  // namespace Tovani::KIV::Localization
