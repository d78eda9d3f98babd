#include <algorithm>

#include "Gifts.h"
#include "Rules.h"
#include "data/db/AllRows.h"
#include "data/db/Product.h"
#include "shop/IAPObject.h"

using namespace Tovani::KIV::DB;

namespace {

// A piece that no shop has is worth having because there is one way to it; and nobody should pay for what she owns.
void CheckPieces(const Catalogue& catalogue, const std::vector<Gift>& gifts, Findings& findings) {
  std::map<int, std::vector<const Gift*>> places;
  for (const Gift& gift : gifts)
    if (gift.Content != 0) places[gift.Content].push_back(&gift);
  for (const auto& product : catalogue.All<Product>()) {
    const bool isPiece = product->IsHidden && product->Amount > 0 && product->ItemId > 0;  // the House's own things have no price
    const auto& at = places[product->ProductId];
    if (isPiece && at.empty()) findings.Add("Product", product->ProductId, "can't be had anywhere");
    if (!product->IsHidden && !at.empty())
      findings.Add("Product", product->ProductId, "is for sale, and given in {0} {1}", at[0]->Table, at[0]->Row);
    if (product->IsHidden && at.size() > 1)
      findings.Add("Product", product->ProductId, "can be had twice: in {0} {1} and in {2} {3}", at[0]->Table, at[0]->Row, at[1]->Table,
                   at[1]->Row);
  }
}

// ---- what the same would cost in the shop
class Shop {
 public:
  explicit Shop(const Catalogue& catalogue) : catalogue_(catalogue) {
    for (const auto& item : catalogue.All<IAP>())
      if (item->CurrencyType() == CurrencyType::CURRENCY_GEM) gems_.push_back({Cents(item->Cost.value_or("")), item->Gain});
    for (const auto& exchange : catalogue.All<Convertion>())
      if (exchange->SourceRewardTypeEnum() == RewardType::Gem)
        forGems_[exchange->TargetRewardTypeEnum()].push_back({exchange->SourceAmount, exchange->TargetAmount});
    Sheet cards = catalogue.Balancing("CollectionPacks"), stickers = catalogue.Balancing("StickerExchange");
    cards.ForEachRow([&] { forGems_[RewardType::CollectionCard].push_back({cards.Number("CostValue"), cards.Number("RewardValue")}); });
    stickers.ForEachRow([&] {
      if (RewardType(stickers.Number("SourceRewardTypeId")) == RewardType::Gem)
        forGems_[RewardType::Sticker].push_back({stickers.Number("SourceRewardAmount"), stickers.Number("TargetRewardAmount")});
    });
  }

  int GemsFor(const Gift& gift) const {
    if (gift.Type == RewardType::Gem) return gift.Amount;
    if (gift.Type != RewardType::Product) return Cheapest(gift.Type, gift.Amount);
    const auto product = catalogue_.Game->GetProdcutByProdcutId(gift.Content);
    if (!product) return 0;
    return product->CurrencyType() == CurrencyType::CURRENCY_GEM ? product->Amount : Cheapest(RewardType::Coin, product->Amount);
  }
  int CentsFor(int gems) const { return Cheapest(gems_, gems); }
  static int Cents(std::string_view price) { return int(std::lround(IAPObject::PriceIn(price) * 100)); }

 private:
  struct Offer {
    int cost, gain;
  };
  static int Cheapest(const std::vector<Offer>& offers, int need) {
    std::vector<int> least(1);  // the price of so many
    for (int n = 1; n <= need; ++n) {
      int best = std::numeric_limits<int>::max();
      for (const auto& [cost, gain] : offers) best = std::min(best, least[std::size_t(std::max(0, n - gain))] + cost);
      least.push_back(best);
    }
    return least.back();
  }
  int Cheapest(RewardType type, int need) const {
    const auto offers = forGems_.find(type);
    return offers == forGems_.end() ? 0 : Cheapest(offers->second, need);
  }

  const Catalogue& catalogue_;
  std::vector<Offer> gems_;  // for cents
  std::map<RewardType, std::vector<Offer>> forGems_;
};

struct Bundle {
  int cents = 0, gems = 0;  // its price, and what its parts cost in the shop
};

int MeanPrize(const Catalogue& catalogue, const std::string& tier, const Shop& shop) {
  int sum = 0, count = 0;
  Sheet prizes = catalogue.Balancing("SpinWheelTierContent");
  prizes.ForEachRow([&] {
    if (prizes["TierLevel"] != tier) return;
    sum += shop.GemsFor({.Type = RewardType(prizes.Number("RewardTypeId")), .Amount = prizes.Number("Amount")});
    ++count;
  });
  return sum / std::max(count, 1);
}

// By their skus; those that are free have none.
std::map<std::string, Bundle> BundlesIn(const Catalogue& catalogue, const std::vector<Gift>& gifts, const Shop& shop) {
  std::map<std::string, Bundle> bundles;
  for (const Gift& gift : gifts)
    if (!gift.Sku.empty()) bundles[gift.Sku].gems += shop.GemsFor(gift);
  for (const auto& deal : catalogue.All<Deal>()) {
    const auto theme = catalogue.Game->GetDealTheme(deal->DealThemeId);
    if (!theme) continue;
    const std::pair<RewardType, int> money[] = {
        {RewardType::Gem, theme->Gem}, {RewardType::Coin, theme->Cash}, {RewardType::Ticket, theme->Ticket}};
    for (const auto& [type, amount] : money) bundles[deal->Sku.value_or("")].gems += shop.GemsFor({.Type = type, .Amount = amount});
  }
  Sheet stashes = catalogue.Balancing("StylishStash"), wheels = catalogue.Balancing("SpinWheelTier");
  stashes.ForEachRow([&] { bundles[stashes["EventSku"]].gems = (stashes.Number("MinGem") + stashes.Number("MaxGem")) / 2; });
  wheels.ForEachRow([&] { bundles[wheels["SKU"]].gems = MeanPrize(catalogue, wheels.Id(), shop); });
  bundles.erase("");
  for (auto& [sku, bundle] : bundles) bundle.cents = Shop::Cents(std::string_view(sku).substr(sku.rfind('_') + 1));
  return bundles;
}

}  // namespace

void CheckBundles(const Catalogue& catalogue, Findings& findings) {
  const std::vector<Gift> gifts = AllGifts(catalogue);
  CheckPieces(catalogue, gifts, findings);
  const Shop shop(catalogue);
  for (const auto& [sku, bundle] : BundlesIn(catalogue, gifts, shop))
    if (const int same = shop.CentsFor(bundle.gems); bundle.cents >= same)
      findings.Add("Bundle", sku, "costs {0} cents, and the same in the shop {1}", bundle.cents, same);
}
