#include "InitialBundleImporter.h"

#include <sstream>

#include "avatar/AssetOzuManager.h"
#include "base/Format.h"
#include "base/Log.h"
#include "core/extensions/StringExtensions.h"
#include "data/AppDataService.h"
#include "data/db/Animation.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/FeatureTag.h"
#include "data/db/Item.h"
#include "data/db/Product.h"

namespace DB = Tovani::KIV::DB;

namespace {

std::string PackageOf(const DB::Product& product) {
  switch (product.ProductType()) {
    case DB::ProductType::Ozu: return product.Item()->OzuFileName();
    case DB::ProductType::FaceAnimation:
    case DB::ProductType::BodyAnimation: return AssetOzuManager::GetAnimationPath(product.Animation()->AssetLibraryAnimationId);
    default: return "";
  }
}

std::string Tidy(std::string_view text) { return StringExtensions::ToLower(Trimmed(text)); }

}  // namespace

std::vector<std::shared_ptr<DB::InitialBundle>> InitialBundleImporter::GetInitialBundleList(const std::string& dbPath) {
  catalogue_ = std::make_shared<AppDataService>(dbPath);
  Import();
  return std::move(Imported);
}

void InitialBundleImporter::Complete(DB::InitialBundle& row) {
  const std::string table = Tidy(row.Table.value_or(""));
  std::istringstream tags(row.Tag.value_or(""));
  for (std::string part; std::getline(tags, part, ',');) {
    const std::string tag = Tidy(part), path = PathOf(table, tag, row.ItemId);
    if (path.empty()) LogWarning(Format("Path not defined: table:{0}, tag:{1}, id:{2}", table, tag, row.ItemId));
    else row.FilePath.push_back(path);
  }
}

std::string InitialBundleImporter::PathOf(std::string_view table, std::string_view tag, int id) const {
  if (table == "product") {
    const auto products = catalogue_->GetProductsByProductId(true, std::vector{id});
    if (products.empty()) return "";
    products[0]->SetAppDataService(catalogue_);
    if (tag == "thumbnail") return products[0]->Thumbnail();
    return tag == "ozu" ? PackageOf(*products[0]) : "";
  }
  if (tag != "thumbnail") return "";
  const auto picture = [](const auto& row, auto path) { return row ? std::invoke(path, *row) : ""; };
  if (table == "category") return picture(catalogue_->GetCategoryById(id), &DB::Category::CategoryImagePath);
  if (table == "brand") return picture(catalogue_->GetBrandById(id), &DB::Brand::BrandImagePath);
  return table == "feature" ? picture(catalogue_->GetFeatureTagById(id), &DB::FeatureTag::FeatureTagThumbnail) : "";
}

void CopyInitialBundle(const std::string& database, const std::filesystem::path& made, const std::filesystem::path& bundle) {
  for (const auto& row : InitialBundleImporter().GetInitialBundleList(database))
    for (const std::string& file : row->FilePath) {
      if (!std::filesystem::exists(made / file)) continue;
      std::filesystem::create_directories((bundle / file).parent_path());
      std::filesystem::copy_file(made / file, bundle / file, std::filesystem::copy_options::update_existing);
    }
}
