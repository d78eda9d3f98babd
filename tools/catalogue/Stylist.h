#pragma once
#include <functional>
#include <optional>

#include "Catalogue.h"
#include "challenges/RequirementType.h"
#include "data/db/Product.h"
#include "data/stored/RequirementMatcher.h"

// Dresses a new player for anything, in the clothes that she owns and those that the shop sells to her:
//   stylist.Find(WishesOf<&BattleRequirement::BattleId>(3, catalogue.All<BattleRequirement>()))
class Stylist {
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

  explicit Stylist(const Catalogue& catalogue);

  void Own(int productId) { owned_.insert(productId); }
  void OwnNothing() { owned_.clear(); }

  // The cheapest complete look for all wishes, of clothes that can be worn together. None when there is no such look.
  std::optional<Look> Find(std::vector<Wish> wishes) const;
  std::vector<Wish> ToBeDressed() const;  // something in place of each piece that the fitting room lends
  bool Conflict(const Product& a, const Product& b) const;  // only one of them can be worn
  bool IsHeadscarf(const Product& product) const;           // in the place of her hair

 private:
  class Search;

  bool CanWear(const Product& product) const;

  Catalogue::Rows<Product> products_;
  std::set<std::pair<int, int>> layerConflicts_;
  std::vector<const Product*> lent_;  // by the fitting room, until there is something else in its place
  std::set<int> owned_;
};

// The perfect look for a challenge: everything that is asked for or gives a bonus, and nothing that is unwelcome.
template <auto ChallengeId, class Row>
std::vector<Stylist::Wish> WishesOf(int challenge, const Catalogue::Rows<Row>& requirements) {
  std::vector<Stylist::Wish> wishes;
  for (const auto& row : requirements) {
    if ((*row).*ChallengeId != challenge) continue;
    int quantity = row->Quantity;
    if constexpr (requires { row->RequirementType; })
      if (row->RequirementType == int(RequirementType::Restriction)) quantity = -1;
    wishes.push_back({[row](const Stylist::Product& product) { return RequirementMatcher::Matches(*row, product); }, quantity});
  }
  return wishes;
}
