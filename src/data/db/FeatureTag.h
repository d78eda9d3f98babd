#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// What a product is like: elegant, romantic, striped.
class FeatureTag : public SQLite::Row<FeatureTag> {
 public:
  int FeatureTagId = 0;
  std::optional<std::string> DisplayName;
  struct Fields : FieldList<&FeatureTag::FeatureTagId, &FeatureTag::DisplayName> {};

  // A path below the content root, and without the folder of the pictures.
  std::string Thumbnail() const;
  std::string FeatureTagThumbnail() const;
  std::string LocaleDisplayName() const;
};

}  // namespace Tovani::KIV::DB
