#pragma once
#include <functional>
#include <optional>

#include "Catalogue.h"
#include "data/db/Product.h"

// What a new player can put together: the clothes that she owns, and those that the shop sells to her.
class Wardrobe {
 public:
  using Product = Tovani::KIV::DB::Product;

  // Something that a look needs: so many products of a kind, or none of it.
  struct Wish {
    std::function<bool(const Product&)> Matches;
    int Quantity = 0;
  };

  struct Look {
    std::vector<const Product*> Products;
    int Coins = 0, Gems = 0;  // for what she doesn't own yet
  };

  explicit Wardrobe(const Catalogue& catalogue);

  void Own(int productId) { owned_.insert(productId); }

  // The cheapest complete look for all wishes, of clothes that can be worn together. None when there is no such look.
  std::optional<Look> Find(std::vector<Wish> wishes) const;

 private:
  class Search;

  bool CanWear(const Product& product) const;
  bool Conflict(const Product& a, const Product& b) const;

  Catalogue::Rows<Product> products_;
  std::set<std::pair<int, int>> layerConflicts_;
  std::vector<const Product*> lent_;  // by the fitting room, until there is something else in its place
  std::set<int> owned_;
};
