#include "Rules.h"
#include "base/Parse.h"
#include "data/GeneralConfigTag.h"
#include "data/db/AllRows.h"
#include "data/db/Presets.h"
#include "data/db/Product.h"

using namespace Tovani::KIV::DB;

namespace {

constexpr int FirstReservedId = 20056, LastReservedId = 20369;  // each device takes these from its player when it starts
constexpr int FirstResultPose = 19682, LastResultPose = 19694;  // how customers and opponents take a result
constexpr std::size_t FewestProducts = 300;                     // 12 a day are new for two weeks, and these head every list

bool IsAnimated(const Product& product) {
  return product.CategoryId == Category::PoseId || product.CategoryId == Category::Expression;
}

void CheckIds(const std::map<int, std::shared_ptr<Product>>& products, Findings& findings) {
  for (const auto& [id, product] : products)
    if (id >= FirstReservedId && id <= LastReservedId) findings.Add("Product", id, "would be taken from everybody who owns it");
  for (int id = FirstResultPose; id <= LastResultPose; ++id)
    if (const auto pose = products.find(id); pose == products.end() || !IsAnimated(*pose->second))
      findings.Add("Product", id, "has to be a pose or an expression, since the result screens use it");
  if (products.size() < FewestProducts)
    findings.Add("Product", "list", "is too short with {0} products: most of them would always be new", products.size());
}

void CheckFiles(const Product& product, Findings& findings) {
  const bool hasItem = product.ItemId > 0, hasAnimation = product.AnimationId > 0;
  if (hasItem == hasAnimation || hasAnimation != IsAnimated(product))
    findings.Add("Product", product.ProductId, "needs an animation when it is a pose or an expression, else an item");
}

// A film takes the discount off the price. Without a discounted cost it would take all of it.
void CheckPrice(const Product& product, Findings& findings) {
  if (product.Amount == 0) return;
  std::string percent = product.DiscountPercent.value_or("");
  std::erase(percent, '%');
  const int expected = product.Amount * (100 - ParseInt(percent).value_or(0)) / 100;
  if (product.DiscountedCost <= 0 || product.DiscountedCost >= product.Amount || product.DiscountedCost != expected)
    findings.Add("Product", product.ProductId, "costs {0} and after a film {1}, which isn't {2}% less", product.Amount,
                 product.DiscountedCost, percent);
}

// What the game puts on without a question: a look needs one pose and one expression, and clips to play for both.
void CheckDefaultItems(const Catalogue& catalogue, const std::map<int, std::shared_ptr<Product>>& products, Findings& findings) {
  const auto setting = catalogue.Game->GetGeneralConfig(GeneralConfigTag::DefaultItems);
  if (!setting) return;
  std::map<int, int> animated;
  for (const auto& id : PresetIds(setting->Value))
    if (const auto product = products.find(ParseInt(id).value_or(0)); product != products.end() && IsAnimated(*product->second))
      ++animated[product->second->CategoryId];
  if (animated != std::map<int, int>{{Category::PoseId, 1}, {Category::Expression, 1}})
    findings.Add("GeneralConfig", *setting->Key, "needs one pose and one expression");
}

// The tabs of the fitting room

struct FixedCategory { int Id; CategoryUITabGroupEnum Tab; };
constexpr FixedCategory FixedCategories[] = {  // the first lesson leads there
    {Category::DressesId, CategoryUITabGroupEnum::FASHION}, {Category::ShoesId, CategoryUITabGroupEnum::FASHION},
    {Category::HairStyles, CategoryUITabGroupEnum::LOOK}, {Category::PoseId, CategoryUITabGroupEnum::POSE},
    {Category::Expression, CategoryUITabGroupEnum::POSE}};

bool IsLook(int metaCategory) { return metaCategory == MetaCategory::BeautyId || metaCategory == MetaCategory::AccessoriesId; }

void CheckCategories(const Catalogue& catalogue, Findings& findings) {
  for (const auto& category : catalogue.All<Category>())
    if ((category->UITabGroupEnum() == CategoryUITabGroupEnum::LOOK) != IsLook(category->MetaCategoryId))
      findings.Add("Category", category->CategoryId, "isn't in the tab to which a tapped requirement leads");
  for (const auto& [id, tab] : FixedCategories) {
    const auto category = catalogue.Game->GetCategoryById(id);
    if (!category || category->UITabGroupEnum() != tab)
      findings.Add("Category", id, "has to be in tab {0}: the first lesson leads there", int(tab));
  }
}

// Words that the game knows by their ids.
template <class Row>
void CheckWords(const Catalogue& catalogue, std::map<int, std::string_view> names, Findings& findings) {
  for (const auto& row : catalogue.All<Row>()) {
    const auto name = names.find(Catalogue::IdOf(*row));
    if (name != names.end() && row->DisplayName == name->second) names.erase(name);
  }
  for (const auto& [id, name] : names) findings.Add(NameOfType<Row>(), id, "has to be \"{0}\"", name);
}

void CheckBrands(const Catalogue& catalogue, Findings& findings) {
  for (const auto tab : {CategoryUITabGroupEnum::FASHION, CategoryUITabGroupEnum::LOOK, CategoryUITabGroupEnum::POSE})
    if (catalogue.Game->GetBrandListByItemContentType(int(tab)).empty())
      findings.Add("Brand", "list", "of tab {0} is empty", int(tab));
  for (const auto& brand : catalogue.All<Brand>())
    if (catalogue.Game->GetProdcutByBrandId(brand->BrandId).empty()) findings.Add("Brand", brand->BrandId, "makes nothing");
}

}  // namespace

void CheckProducts(const Catalogue& catalogue, Findings& findings) {
  std::map<int, std::shared_ptr<Product>> products;
  for (const auto& product : catalogue.All<Product>()) products[product->ProductId] = product;
  CheckIds(products, findings);
  CheckDefaultItems(catalogue, products, findings);
  for (const auto& [id, product] : products) {
    CheckFiles(*product, findings);
    CheckPrice(*product, findings);
  }
  CheckCategories(catalogue, findings);
  CheckWords<MetaCategory>(catalogue, {{1, "Fashion"}, {2, "Beauty"}, {6, "Accessories"}}, findings);
  CheckWords<ColorTag>(catalogue, {{8, "White"}, {13, "Multicoloured"}}, findings);
  CheckBrands(catalogue, findings);
}
