#include "ProductImporter.h"

#include "base/Format.h"

using Tovani::KIV::DB::Product;

namespace {

std::string AddMarks(int id) { return Format("<{0}>", id); }

}  // namespace

ProductImporter::ProductImporter(const std::string& csvFilename, ProductContext context)
    : TableImporter(csvFilename, {.Guard = CsvRules::RowGuard{"Product import have exception ProductId:", "ProductId", ""},
                                  .Headers = {{"BrandName", ""}, {"DealId", ""}, {"Beauty", ""}}}),
      context_(std::move(context)) {}

void ProductImporter::Complete(Product& product) {
  const auto meta = context_.MetaCategories.find(product.CategoryId);
  if (meta != context_.MetaCategories.end()) product.MetaCategoryId = meta->second;
  SetPrice(product);
  SetUsage(product);
  product.AssetTypeString = GetAssetTypeString(product.ItemId, product.CategoryId);
  product.ColorTags = Tags("Color", 3, context_.Colors);
  product.FeatureTags = Tags("Feature", 6, context_.Features);
  auto beauty = Text("Beauty");
  if (!beauty) Fail("Beauty", "a product needs a beauty");
  std::erase(*beauty, '%');
  product.Beauty = Value<int>("Beauty", beauty);
}

void ProductImporter::SetPrice(Product& product) const {
  if (product.CurrencyTypeString.value_or("").empty()) return;
  product.Amount = Value<int>(product.CurrencyType() == CurrencyType::CURRENCY_GEM ? "GemCost" : "CoinCost");
}

void ProductImporter::SetUsage(Product& product) const {
  std::string usage;
  for (const auto& [mark, products] : context_.Uses)
    if (products.contains(product.ProductId)) usage += mark;
  if (!usage.empty()) product.Usage = usage;
  if (const auto deal = context_.Deals.find(product.ProductId); deal != context_.Deals.end()) product.DealId = deal->second;
}

// "<3><7>" for the tags that the cells Color1, Color2... name.
std::optional<std::string> ProductImporter::Tags(std::string_view column, int count, const std::map<std::string, int>& known) const {
  std::optional<std::string> tags;
  for (int i = 1; i <= count; ++i) {
    const std::string header = Format("{0}{1}", column, i);
    const auto name = Text(header);
    if (!name || name->empty()) continue;
    const auto tag = known.find(*name);
    if (tag == known.end())
      Fail(header, Format("ProductId: {0} - {1}Tag does not exist: {2}", Text("ProductId").value_or(""), column, *name));
    tags = tags.value_or("") + AddMarks(tag->second);
  }
  return tags;
}

std::string ProductImporter::GetAssetTypeString(int itemId, int categoryId) const {
  switch (categoryId) {
    case 13: case 15: case 16: case 35: return "jsonType";
    case 14: return context_.JsonItems.contains(itemId) ? "jsonType" : context_.OzuItems.contains(itemId) ? "ozuType" : "";
    case 19: return "bodyAnimationType";
    case 74: return "faceAnimationType";
    default: return "ozuType";
  }
}
