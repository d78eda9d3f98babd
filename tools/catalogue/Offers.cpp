#include <algorithm>

#include "Rules.h"
#include "base/Parse.h"
#include "data/db/AllRows.h"
#include "data/localization/Reward.h"
#include "shop/IAPObject.h"

using namespace Tovani::KIV::DB;

namespace {

bool Has(const std::optional<std::string>& text, std::string_view part) { return text && text->find(part) != text->npos; }

// Money

void CheckStore(const Catalogue& catalogue, Findings& findings) {
  for (const auto& item : catalogue.All<IAP>()) {
    if (item->CurrencyType() == CurrencyType::CURRENCY_GEM && !Has(item->Sku, "gems"))
      findings.Add("IAP", item->IAPId, "stays out of the shop: its sku has no \"gems\" in it");
    const std::string highlight = item->Highlight.value_or("");
    if (!highlight.empty() && !Has(highlight, "great") && !Has(highlight, "pop"))
      findings.Add("IAP", item->IAPId, "is highlighted as \"{0}\", which the shop can't show", highlight);
  }
}

// A player who runs short of coins or tickets is offered the smallest exchange that covers it.
void CheckExchanges(const Catalogue& catalogue, Findings& findings) {
  constexpr int MostTicketsShort = 20;
  std::map<RewardType, int> most;
  for (const auto& exchange : catalogue.All<Convertion>())
    if (exchange->SourceRewardTypeEnum() == RewardType::Gem)
      most[exchange->TargetRewardTypeEnum()] = std::max(most[exchange->TargetRewardTypeEnum()], exchange->TargetAmount);
  if (most[RewardType::Coin] == 0) findings.Add("Convertion", "list", "gives no coins for gems");
  if (most[RewardType::Ticket] < MostTicketsShort)
    findings.Add("Convertion", "list", "never gives {0} tickets for gems", MostTicketsShort);
}

void CheckRewardNames(const Catalogue& catalogue, Findings& findings) {
  std::map<std::string, int> tags;
  for (const auto& reward : catalogue.AllTexts<Tovani::KIV::Localization::Reward>()) ++tags[reward->Tag.value_or("")];
  for (const auto& [type, name] : EnumValues<RewardType>::Entries)
    if (type != RewardType::None && tags[std::string(name)] != 1) findings.Add("Reward", name, "needs one row");
  for (const auto& [tag, count] : tags)
    if (!Parse<RewardType>(tag)) findings.Add("Reward", tag, "is no kind of reward, and then no reward has a name");
}

void CheckInbox(const Catalogue& catalogue, Findings& findings) {
  for (const auto& message : catalogue.All<InboxMsg>())
    if (!message->AutoShow && !message->KeepInInbox) findings.Add("InboxMsg", message->InboxMsgId, "is seen by nobody");
}

// Deals

void CheckDeal(const Catalogue& catalogue, const Deal& deal, Findings& findings) {
  const int count = int(catalogue.Game->GetDealContentIdList(deal.DealId).size());
  if (count != deal.ItemCount) findings.Add("Deal", deal.DealId, "promises {0} items and holds {1}", deal.ItemCount, count);
  if (IAPObject::PriceIn(deal.Price.value_or("")) <= 0) findings.Add("Deal", deal.DealId, "has no price");
  if (!Has(deal.Sku, "deal")) findings.Add("Deal", deal.DealId, "isn't counted as a deal: its sku has no \"deal\" in it");
}

void CheckThemes(const Catalogue& catalogue, Findings& findings) {
  constexpr std::size_t MostDeals = 3;
  constexpr int FirstTheme = 1;
  for (const auto& theme : catalogue.All<DealTheme>()) {
    const auto deals = catalogue.Game->GetDealListByTheme(theme->DealThemeId);
    if (deals.empty() || deals.size() > MostDeals)
      findings.Add("DealTheme", theme->DealThemeId, "has {0} deals instead of 1 to {1}", deals.size(), MostDeals);
    const bool hasItems = std::ranges::any_of(deals, [](const auto& deal) { return deal->ItemCount > 0; });
    const bool hasMoney = theme->Gem + theme->Cash + theme->Ticket > 0;
    if (!hasItems && !hasMoney) findings.Add("DealTheme", theme->DealThemeId, "sells nothing");
    if (!hasItems && (theme->StartDay == DateTime::Min() || theme->EndDay <= theme->StartDay))
      findings.Add("DealTheme", theme->DealThemeId, "needs a start and an end day: money alone would show itself on any evening");
  }
  if (!catalogue.Game->GetDealTheme(FirstTheme)) findings.Add("DealTheme", FirstTheme, "is missing: new players are offered it");
}

// Packs

void CheckPack(const Catalogue& catalogue, const IAPPack& pack, Findings& findings) {
  std::map<int, std::string> skus;
  for (const auto& content : catalogue.Game->GetIAPPackContentList(pack.IAPPackId))
    if (skus.emplace(content->Layer, content->Sku.value_or("")).first->second != content->Sku)
      findings.Add("IAPPackContent", content->IAPPackContentId, "is sold apart from the rest of its layer");
  float layers = 0;
  for (const auto& [layer, sku] : skus) {
    layers += IAPObject::PriceIn(sku);
    if (layer < 1 || layer > 3) findings.Add("IAPPack", pack.IAPPackId, "has a layer {0}; the screen shows 1 to 3", layer);
  }
  const float whole = IAPObject::PriceIn(pack.Sku);
  if (whole <= 0 || whole >= layers)
    findings.Add("IAPPack", pack.IAPPackId, "costs {0} as a whole, and {1} layer by layer", WithDecimals(whole, 2),
                 WithDecimals(layers, 2));
}

// Purchases are told apart by their skus: "deal" makes one a deal. Where there is no other price, the first number is it.
void CheckSku(std::string_view table, std::string_view id, std::string_view sku, bool hasPrice, Findings& findings) {
  if (sku.find("deal") != sku.npos) findings.Add(table, id, "would be counted as a deal: {0}", sku);
  const float price = ParseFloat(sku.substr(sku.rfind('_') + 1)).value_or(0);
  if (!hasPrice && !sku.empty() && (price <= 0 || price != IAPObject::PriceIn(sku)))
    findings.Add(table, id, "costs {0} by its sku {1}", IAPObject::PriceIn(sku), sku);
}

void CheckSkus(const Catalogue& catalogue, Findings& findings) {
  constexpr struct { const char *Table, *Column; bool HasPrice; } tables[] = {
      {"IAP", "Sku", true}, {"IAPPack", "Sku", false}, {"IAPPackContent", "Sku", false}, {"EndlessTreasureContent", "SKU", false},
      {"SpinWheelTier", "SKU", true}, {"StylishStash", "EventSku", false}, {"GrowthFundTier", "SKU", false}};
  for (const auto& [table, column, hasPrice] : tables) {
    Sheet sheet = catalogue.Balancing(table);
    sheet.ForEachRow([&, table = table, column = column, hasPrice = hasPrice] {
      CheckSku(table, sheet.Id(), sheet[column], hasPrice, findings);
    });
  }
  if (const std::string* sku = catalogue.Settings.Find("AdsFree_IAP_SKU"))
    CheckSku("remote_config.json", "AdsFree_IAP_SKU", *sku, false, findings);
}

}  // namespace

void CheckOffers(const Catalogue& catalogue, Findings& findings) {
  CheckStore(catalogue, findings);
  CheckExchanges(catalogue, findings);
  CheckRewardNames(catalogue, findings);
  CheckInbox(catalogue, findings);
  for (const auto& deal : catalogue.All<Deal>()) CheckDeal(catalogue, *deal, findings);
  CheckThemes(catalogue, findings);
  for (const auto& pack : catalogue.All<IAPPack>()) CheckPack(catalogue, *pack, findings);
  CheckSkus(catalogue, findings);
}
