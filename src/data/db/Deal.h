#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

struct IAPObject;
namespace Tovani::KIV::Localization { class Deal; }

namespace Tovani::KIV::DB {

class DealTheme;
class Product;

// Products that are sold together, within a theme.
class Deal : public SQLite::Row<Deal> {
 public:
  int DealId = 0;
  int DealThemeId = 0;
  int PreviewProductId = 0;
  int ItemCount = 0;
  std::optional<std::string> Price;  // "$4.99"
  std::optional<std::string> Sku;
  int Order = 0;
  struct Fields : FieldList<&Deal::DealId, &Deal::DealThemeId, &Deal::PreviewProductId, &Deal::ItemCount, &Deal::Price,
                            &Deal::Sku, &Deal::Order> {};

  std::string DealName() const;
  std::shared_ptr<Product> PreviewProduct() const;
  std::shared_ptr<DB::DealTheme> DealTheme() const;
  std::vector<int> DealProductIds() const;
  std::vector<std::shared_ptr<Product>> DealProducts() const;
  std::shared_ptr<::IAPObject> IAPObject() const;  // the player's purchase, at today's price; a new one isn't stored

 private:
  Remembered<Localization::Deal> lang_;
  Remembered<Product> previewProduct_;
  Remembered<DB::DealTheme> dealTheme_;
  Remembered<std::vector<int>> productIds_;
  RememberedList<Product> products_;
};

}  // namespace Tovani::KIV::DB
