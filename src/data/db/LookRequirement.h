#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// What some of the worn products must be like: of a brand, a category, a colour. Where there is an "or", either will do;
// 0 asks for nothing. Battles, careers and requests each have a table of them.
struct LookRequirement {
  int requireIndex = 0;
  int Quantity = 0;  // of matching products, at least; -1 forbids them
  std::optional<std::string> Season;
  bool isaward = false;
  int SeasonId = 0;
  int BrandId = 0, BrandOrId = 0;
  int MetaId = 0, MetaOrId = 0;
  int CatSubId = 0, CatSubOrId = 0;
  int ProductId = 0, ProductOrId = 0;
  int ColorId = 0, ColorOrId = 0;
  int FeatureId = 0, FeatureOrId = 0;
  bool HasToBeUnused = false;
  struct Fields : FieldList<&LookRequirement::Quantity, &LookRequirement::Season, &LookRequirement::isaward,
                            &LookRequirement::SeasonId, &LookRequirement::BrandId, &LookRequirement::BrandOrId,
                            &LookRequirement::MetaId, &LookRequirement::MetaOrId, &LookRequirement::CatSubId,
                            &LookRequirement::CatSubOrId, &LookRequirement::ProductId, &LookRequirement::ProductOrId,
                            &LookRequirement::ColorId, &LookRequirement::ColorOrId, &LookRequirement::FeatureId,
                            &LookRequirement::FeatureOrId, &LookRequirement::HasToBeUnused> {};

  int FullfillCount = 0;  // of the worn products that match, as last counted
};

}  // namespace Tovani::KIV::DB
