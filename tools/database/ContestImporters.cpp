#include "ContestImporters.h"

#include "base/Format.h"
#include "core/extensions/StringExtensions.h"
#include "data/db/AllRows.h"
#include "data/sqlite/ISQLiteConnection.h"

namespace DB = Tovani::KIV::DB;

namespace {

template <class Row, auto Id>
std::map<std::string, int> IdsByName(SQLite::ISQLiteConnection& game) {
  std::map<std::string, int> ids;
  for (const auto& row : game.Table<Row>().ToList()) ids.emplace(row->DisplayName.value_or(""), (*row).*Id);
  return ids;
}

}  // namespace

ContestRequirementImporter::ContestRequirementImporter(const std::string& csvFilename, SQLite::ISQLiteConnection& game)
    : TableImporter(csvFilename, {.OnlyRead = true, .Headers = {{"RequireIndex", "requireIndex"}}}),
      brands_(IdsByName<DB::Brand, &DB::Brand::BrandId>(game)),
      metaCategories_(IdsByName<DB::MetaCategory, &DB::MetaCategory::MetaCategoryId>(game)),
      categories_(IdsByName<DB::Category, &DB::Category::CategoryId>(game)),
      colors_(IdsByName<DB::ColorTag, &DB::ColorTag::ColorTagId>(game)),
      features_(IdsByName<DB::FeatureTag, &DB::FeatureTag::FeatureTagId>(game)) {}

void ContestRequirementImporter::Complete(DB::ContestRequirement& requirement) {
  requirement.BrandId = IdIn(brands_, "Brand");
  requirement.BrandOrId = IdIn(brands_, "BrandOR");
  requirement.MetaId = IdIn(metaCategories_, "Meta");
  requirement.MetaOrId = IdIn(metaCategories_, "MetaOR");
  requirement.CatSubId = IdIn(categories_, "CatSub");
  requirement.CatSubOrId = IdIn(categories_, "CatSubOR");
  requirement.ColorId = IdIn(colors_, "Color");
  requirement.ColorOrId = IdIn(colors_, "ColorOR");
  requirement.FeatureId = IdIn(features_, "Feature");
  requirement.FeatureOrId = IdIn(features_, "FeatureOR");
}

int ContestRequirementImporter::IdIn(const Ids& ids, std::string_view header) const {
  const std::string name = Text(header).value_or("");
  const auto found = ids.find(name);
  if (found == ids.end() && !name.empty()) Fail(header, Format("there is no \"{0}\"", name));
  return found == ids.end() ? 0 : found->second;
}

void ContestLookImporter::Complete(DB::Stored::ContestLook& look) {
  const std::string worn = StringExtensions::ReplaceAll(Text("Wears").value_or(""), " ", ",");
  look.Outfit = Format("[{0},{1},{2}]", worn, Value<int>("Pose"), Value<int>("Expression"));
}
