#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

struct IAPObject;
namespace Tovani::KIV::Localization { class IAPPack; }

namespace Tovani::KIV::DB {

class IAPPackContent;

// A pack that the store offers for some hours, as a whole or layer by layer.
class IAPPack : public SQLite::Row<IAPPack> {
 public:
  int IAPPackId = 0;
  std::optional<std::string> Name;
  int Duration = 0;  // in hours
  std::optional<std::string> PackTypeString;
  std::string Sku;  // of the whole pack
  struct Fields : FieldList<&IAPPack::IAPPackId, &IAPPack::Name, &IAPPack::Duration, &IAPPack::PackTypeString, &IAPPack::Sku> {};

  std::string LName() const;
  std::string LDescription() const;

  // Below the content root.
  static std::string_view ImageRelativePath() { return "Images/2x/IAPPack/"; }
  std::string BGPath() const;
  std::string IconPath() const;

  std::vector<std::shared_ptr<DB::IAPPackContent>> IAPPackContent() const;
  // The player's purchase of a layer, at the price in its SKU ("pack_0.99"). The layers of a pack share one record, since buying
  // any of them ends the offer; a new one isn't stored.
  std::shared_ptr<IAPObject> GetIAPObject(int layer, const std::optional<std::string>& sku) const;

 private:
  std::shared_ptr<Localization::IAPPack> Lang() const;

  Remembered<Localization::IAPPack> lang_;
  RememberedList<DB::IAPPackContent> contents_;
};

}  // namespace Tovani::KIV::DB
