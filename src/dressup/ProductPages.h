#pragma once
#include <functional>
#include <memory>
#include <set>
#include <vector>

#include "data/FilterElementViewModel.h"

namespace Tovani::KIV::DB { class Product; }

// Fills a list of products as it is scrolled: first come those that are bookmarked or new today, then all others, page after
// page. None comes twice, not even one that is bookmarked between two pages.
class ProductPages {
 public:
  using Product = std::shared_ptr<Tovani::KIV::DB::Product>;
  using Add = std::function<bool(const Product&)>;  // false: it can't be shown

  ProductPages(int size, Add add) : size_(size), add_(std::move(add)) {}
  void Start(FilterElementList filters);  // up to the end of the first page
  void Next();                            // adds nothing at the end

  // What is hidden or sold in deals is only for those who have it, unless deals are on offer and its own can still be bought.
  static bool IsForAll(const Tovani::KIV::DB::Product& product);

 private:
  bool AddAll(const std::vector<Product>& products);

  int size_;
  Add add_;
  FilterElementList filters_;  // and not what was on a page
  std::set<int> seen_;
};
