#include "ContestRequirementImporter.h"

#include "base/Format.h"

void ContestRequirementImporter::Complete(Tovani::KIV::DB::ContestRequirement& requirement) {
  requirement.BrandId = IdIn(ids_.Brands, "Brand");
  requirement.BrandOrId = IdIn(ids_.Brands, "BrandOR");
  requirement.MetaId = IdIn(ids_.MetaCategories, "Meta");
  requirement.MetaOrId = IdIn(ids_.MetaCategories, "MetaOR");
  requirement.CatSubId = IdIn(ids_.Categories, "CatSub");
  requirement.CatSubOrId = IdIn(ids_.Categories, "CatSubOR");
  requirement.ColorId = IdIn(ids_.Colors, "Color");
  requirement.ColorOrId = IdIn(ids_.Colors, "ColorOR");
  requirement.FeatureId = IdIn(ids_.Features, "Feature");
  requirement.FeatureOrId = IdIn(ids_.Features, "FeatureOR");
}

int ContestRequirementImporter::IdIn(const std::map<std::string, int>& ids, std::string_view header) const {
  const std::string name = Text(header).value_or("");
  const auto found = ids.find(name);
  if (found == ids.end() && !name.empty()) Fail(header, Format("there is no \"{0}\"", name));
  return found == ids.end() ? 0 : found->second;
}
