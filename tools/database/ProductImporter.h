#pragma once
#include <set>

#include "TableImporter.h"
#include "data/db/Product.h"

// What the earlier tables know of the products.
struct ProductContext {
  std::map<int, int> MetaCategories;           // by category
  std::map<int, int> Deals;                    // by product: the first deal with it
  std::set<int> JsonItems, OzuItems;
  std::map<std::string, int> Colors, Features;  // tag ids by display name
  // Products that can be won or come in a pack, by the mark that says so. In the order in which marks are written.
  std::vector<std::pair<std::string_view, std::set<int>>> Uses;
};

// The catalogue's own table, imported last: each product is marked with what it is good for elsewhere.
class ProductImporter : public TableImporter<Tovani::KIV::DB::Product> {
 public:
  ProductImporter(const std::string& csvFilename, ProductContext context);

 protected:
  void Complete(Tovani::KIV::DB::Product& product) override;

 private:
  void SetPrice(Tovani::KIV::DB::Product& product) const;
  void SetUsage(Tovani::KIV::DB::Product& product) const;
  std::optional<std::string> Tags(std::string_view column, int count, const std::map<std::string, int>& known) const;
  std::string GetAssetTypeString(int itemId, int categoryId) const;

  const ProductContext context_;
};
