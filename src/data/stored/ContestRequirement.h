#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// Something that a contest asks of a look. Comes from the game server with its contest.
class ContestRequirement : public SQLite::Row<ContestRequirement> {
 public:
  int ContestRequirementId = 0;
  int ContestId = 0;
  int RequireIndex = 0;
  std::optional<std::string> Description;
  bool NeedUnique = false;
  int Quantity = 0;  // of matching products, at least; -1 forbids them
  int Season = 0;
  int DealId = 0, DealOrId = 0;
  int BrandId = 0, BrandOrId = 0;
  int isaward = 0;
  int MetaId = 0, MetaOrId = 0;
  int CatSubId = 0, CatSubOrId = 0;
  int ProductId = 0, ProductOrId = 0;
  int ColorId = 0, ColorOrId = 0;
  int FeatureId = 0, FeatureOrId = 0;
  bool HasToBeUnused = false;
  struct Fields : FieldList<
      &ContestRequirement::ContestRequirementId, &ContestRequirement::ContestId, &ContestRequirement::RequireIndex,
      &ContestRequirement::Description, &ContestRequirement::NeedUnique, &ContestRequirement::Quantity,
      &ContestRequirement::Season, Column<"deal">(&ContestRequirement::DealId), Column<"deal_or">(&ContestRequirement::DealOrId),
      Column<"brand">(&ContestRequirement::BrandId), Column<"brand_or">(&ContestRequirement::BrandOrId),
      &ContestRequirement::isaward, Column<"meta">(&ContestRequirement::MetaId), Column<"meta_or">(&ContestRequirement::MetaOrId),
      Column<"cat_sub">(&ContestRequirement::CatSubId), Column<"cat_sub_or">(&ContestRequirement::CatSubOrId),
      Column<"product">(&ContestRequirement::ProductId), Column<"product_or">(&ContestRequirement::ProductOrId),
      Column<"color">(&ContestRequirement::ColorId), Column<"color_or">(&ContestRequirement::ColorOrId),
      Column<"feature">(&ContestRequirement::FeatureId), Column<"feature_or">(&ContestRequirement::FeatureOrId),
      &ContestRequirement::HasToBeUnused> {};

  // As the worn look was last checked.
  int FullfillCount = 0;
  int DressupFullfillCount = 0;
  bool IsMetRequirement = false;
  struct JsonFields : JoinedFields<FieldList<&ContestRequirement::FullfillCount, &ContestRequirement::DressupFullfillCount,
                                             &ContestRequirement::IsMetRequirement>, Fields> {};
};

}  // namespace Tovani::KIV::DB
