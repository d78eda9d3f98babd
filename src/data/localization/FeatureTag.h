#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// What a feature, such as a cut or a fabric, is called.
class FeatureTag : public SQLite::Row<FeatureTag> {
 public:
  int FeatureTagId = 0;
  std::optional<std::string> DisplayName;
  struct Fields : FieldList<&FeatureTag::FeatureTagId, &FeatureTag::DisplayName> {};
};

}  // namespace Tovani::KIV::Localization
