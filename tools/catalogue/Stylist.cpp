#include "Stylist.h"

#include <algorithm>
#include <climits>

#include "base/Parse.h"
#include "data/stored/RequirementMatcher.h"
#include "data/GeneralConfigTag.h"
#include "data/db/AppLibrary3dLayerConflicts.h"
#include "data/db/Category.h"
#include "data/db/GeneralConfig.h"
#include "data/db/Item.h"
#include "data/db/Presets.h"
#include "rewards/CurrencyTool.h"

using namespace Tovani::KIV::DB;

namespace {

std::set<int> ProductsIn(const Catalogue& catalogue, std::string_view setting) {
  std::set<int> products;
  if (const auto row = catalogue.Game->GetGeneralConfig(setting))
    for (const auto& id : PresetIds(row->Value)) products.insert(ParseInt(id).value_or(0));
  return products;
}

}  // namespace

Stylist::Stylist(const Catalogue& catalogue)
    : products_(catalogue.All<Product>()), owned_(ProductsIn(catalogue, GeneralConfigTag::PresetItems)) {
  for (const auto& product : products_) product->SetAppDataService(catalogue.Game);
  std::erase_if(products_, [](const auto& product) { return product->ProductType() == ProductType::Ozu && !product->Item(); });
  const auto lent = ProductsIn(catalogue, GeneralConfigTag::DefaultItems);
  for (const auto& product : products_)
    if (lent.contains(product->ProductId) && product->ProductType() == ProductType::Ozu) lent_.push_back(product.get());
  for (const auto& row : catalogue.All<AppLibrary3dLayerConflicts>())
    layerConflicts_.emplace(row->AppLibrary3dLayer1Id, row->AppLibrary3dLayer2Id);
}

bool Stylist::CanWear(const Product& product) const {
  return owned_.contains(product.ProductId) || (product.CanBuy() && product.UnlockLevel <= 1);
}

// The later of two products takes the earlier one off when their layers say so; the face has one of each kind.
bool Stylist::Conflict(const Product& a, const Product& b) const {
  if (a.ProductType() != ProductType::Ozu || b.ProductType() != ProductType::Ozu) return a.CategoryId == b.CategoryId;
  for (const int over : a.Item()->GetConflictLayerIds())
    for (const int under : b.Item()->GetConflictLayerIds())
      if (layerConflicts_.contains({over, under}) || layerConflicts_.contains({under, over})) return true;
  return false;
}

bool Stylist::IsHeadscarf(const Product& product) const {
  return product.CategoryId != Category::HairStyles && std::ranges::any_of(lent_, [&](const Product* lent) {
    return lent->CategoryId == Category::HairStyles && Conflict(*lent, product);
  });
}

// Tries products for one wish after the other, cheap ones first, and gives up where a look gets dearer than the best so far.
class Stylist::Search {
 public:
  Search(const Stylist& stylist, const std::vector<Wish>& wishes) : stylist_(stylist) {
    for (const Wish& wish : wishes)
      if (wish.Quantity > 0) needs_.push_back({wish.Quantity, {}});
    for (const auto& product : stylist.products_) Offer(*product, wishes);
    std::ranges::sort(needs_, {}, [](const Need& need) { return need.Products.size(); });
    for (Need& need : needs_) std::ranges::stable_sort(need.Products, {}, [this](auto* product) { return PriceOf(*product); });
  }

  std::optional<Look> Run() {
    Fill(0, 0);
    return best_;
  }

 private:
  struct Need {
    int Quantity;
    std::vector<const Product*> Products;
  };

  // Puts a product on the pile of every need that it meets, unless one of the wishes forbids it.
  void Offer(const Product& product, const std::vector<Wish>& wishes) {
    if (!stylist_.CanWear(product)) return;
    std::vector<bool> matches;
    for (const Wish& wish : wishes) {
      const bool fits = wish.Matches(product);
      if (wish.Quantity > 0) matches.push_back(fits);
      else if (fits) return;
    }
    for (std::size_t i = 0; i < needs_.size(); ++i)
      if (matches[i]) needs_[i].Products.push_back(&product);
  }

  int PriceOf(const Product& product) const {
    return stylist_.owned_.contains(product.ProductId) ? 0 : CurrencyTool::InCoins(product.CurrencyType(), product.Amount);
  }

  void Fill(std::size_t need, std::size_t from) {
    if (price_ >= bestPrice_) return;
    while (need < needs_.size() && IsMet(needs_[need])) ++need, from = 0;
    if (need == needs_.size()) return Keep();
    const auto& products = needs_[need].Products;
    for (std::size_t i = from; i < products.size(); ++i) {
      if (!CanAdd(*products[i])) continue;
      worn_.push_back(products[i]);
      price_ += PriceOf(*products[i]);
      Fill(need, i + 1);
      price_ -= PriceOf(*products[i]);
      worn_.pop_back();
    }
  }

  bool CanAdd(const Product& product) const {
    return std::ranges::none_of(worn_, [&](auto* worn) { return worn == &product || stylist_.Conflict(*worn, product); });
  }
  bool IsMet(const Need& need) const {
    const auto count = std::ranges::count_if(worn_, [&](auto* worn) { return std::ranges::count(need.Products, worn) > 0; });
    return RequirementMatcher::IsEnough(int(count), need.Quantity);
  }

  void Keep() {
    bestPrice_ = price_;
    best_ = Look{worn_};
    for (const Product* product : worn_)
      if (!stylist_.owned_.contains(product->ProductId))
        (product->CurrencyType() == CurrencyType::CURRENCY_GEM ? best_->Gems : best_->Coins) += product->Amount;
  }

  const Stylist& stylist_;
  std::vector<Need> needs_;
  std::vector<const Product*> worn_;
  int price_ = 0, bestPrice_ = INT_MAX;
  std::optional<Look> best_;
};

std::vector<Stylist::Wish> Stylist::ToBeDressed() const {
  std::vector<Wish> wishes;
  for (const Product* lent : lent_)
    wishes.push_back({[this, lent](const Product& product) { return Conflict(product, *lent); }, 1});
  return wishes;
}

std::optional<Stylist::Look> Stylist::Find(std::vector<Wish> wishes) const {
  std::ranges::move(ToBeDressed(), std::back_inserter(wishes));
  return Search(*this, wishes).Run();
}
