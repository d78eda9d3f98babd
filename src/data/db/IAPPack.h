#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A pack that the store offers for some hours, as a whole or layer by layer.
class IAPPack : public SQLite::Row<IAPPack> {
 public:
  int IAPPackId = 0;
  std::optional<std::string> Name;
  int Duration = 0;  // in hours
  std::optional<std::string> PackTypeString;
  std::string Sku;  // of the whole pack
  struct Fields : FieldList<&IAPPack::IAPPackId, &IAPPack::Name, &IAPPack::Duration, &IAPPack::PackTypeString, &IAPPack::Sku> {};
};

}  // namespace Tovani::KIV::DB
