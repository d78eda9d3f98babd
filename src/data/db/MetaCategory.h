#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization { class MetaCategory; }

namespace Tovani::KIV::DB {

// The widest grouping of products: fashion, beauty, accessories.
class MetaCategory : public SQLite::Row<MetaCategory> {
 public:
  static constexpr int FashionId = 1, BeautyId = 2, AccessoriesId = 6;

  int MetaCategoryId = 0;
  std::optional<std::string> DisplayName;
  std::optional<std::string> SpriteName;
  struct Fields : FieldList<&MetaCategory::MetaCategoryId, &MetaCategory::DisplayName, &MetaCategory::SpriteName> {};

  std::shared_ptr<Localization::MetaCategory> MetaLang() const;
  std::string LocaleDisplayName() const;
  std::string ImagePath() const;  // below the content root

 private:
  Remembered<Localization::MetaCategory> lang_;
};

}  // namespace Tovani::KIV::DB
