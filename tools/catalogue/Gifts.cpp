#include "Gifts.h"

#include "base/Json.h"
#include "base/Parse.h"
#include "base/io/WholeFile.h"

namespace {

// Where a table says what it gives. Without a column for the kind all of it is clothes.
struct GivingTable {
  const char *Name, *Type, *Product, *Amount, *Sku = "";
};
constexpr GivingTable Tables[] = {
    {"BookOfTreasureContent", "RewardTypeId", "RewardContentId", "RewardAmount"},
    {"Career", "", "RewardProductId", ""},
    {"CollectionBingo", "RewardTypeId", "Value", "Value"},
    {"CollectionContent", "RewardTypeId", "Value", "Value"},
    {"Contest", "", "RewardProductID", ""},
    {"ContestGoal", "", "RewardProduct", ""},
    {"DealContent", "", "ProductId", "", "DealId"},
    {"EndlessTreasureContent", "RewardTypeId", "Value", "Value", "SKU"},
    {"EndlessVideoContent", "RewardTypeId", "Value", "Value"},
    {"GrowthFundReward", "RewardType", "RewardAmount", "RewardAmount", "TierLevel"},
    {"IAPPackContent", "RewardTypeId", "RewardContentId", "RewardAmount", "Sku"},
    {"RequestReward", "RewardTypeId", "Value", "Value"},
    {"SpinWheelTierContent", "RewardTypeId", "RewardTypeContent", "Amount"},
    {"StickerAlbumReward", "RewardTypeId", "RewardValue", "RewardValue"},
    {"StickerExchange", "TargetRewardTypeId", "TargetRewardAmount", "TargetRewardAmount"},
    {"StickerSeasonReward", "RewardTypeId", "RewardValue", "RewardValue"},
    {"StylishStash", "", "GiftProductId", ""}};

// Some tables write the number, others the name.
RewardType TypeIn(const std::string& cell) {
  const auto number = ParseInt(cell);
  return number ? RewardType(*number) : Parse<RewardType>(cell).value_or(RewardType::None);
}

// Rows of a deal or of a track of the fund are sold by what their table's parent says.
std::string SkuIn(const std::map<std::string, std::string>& parents, const std::string& cell) {
  const auto parent = parents.find(cell);
  return parent == parents.end() ? cell : parent->second;
}
std::map<std::string, std::string> SkusOf(const Catalogue& catalogue, std::string_view table, std::string_view column) {
  std::map<std::string, std::string> skus;
  Sheet sheet = catalogue.Balancing(table);
  sheet.ForEachRow([&] { skus[sheet.Id()] = sheet[column]; });
  return skus;
}

void AddVisits(const Catalogue& catalogue, std::vector<Gift>& gifts) {
  const JsonText json(ReadWholeFile(catalogue.Content / "daily_login.json").value_or(""));
  const JsonView sets = json.Root()["daily_login"]["dailyLoginRewardSet"];
  for (std::size_t i = 0; i < sets.Size(); ++i) {
    Gift gift{"daily_login.json", sets.At(i)["id"].ToText()};
    sets.At(i)["type"].Read(gift.Type), sets.At(i)["amount"].Read(gift.Amount);
    if (gift.Type == RewardType::Product) sets.At(i)["productId"].Read(gift.Content);
    gifts.push_back(std::move(gift));
  }
}

}  // namespace

std::vector<Gift> AllGifts(const Catalogue& catalogue) {
  const std::map<std::string, std::map<std::string, std::string>> parents = {
      {"DealContent", SkusOf(catalogue, "Deal", "Sku")}, {"GrowthFundReward", SkusOf(catalogue, "GrowthFundTier", "SKU")}};
  std::vector<Gift> gifts;
  for (const GivingTable& table : Tables) {
    Sheet sheet = catalogue.Balancing(table.Name);
    const auto skus = parents.find(table.Name);
    sheet.ForEachRow([&] {
      Gift gift{table.Name, sheet.Id(), *table.Type ? TypeIn(sheet[table.Type]) : RewardType::Product};
      const bool isProduct = gift.Type == RewardType::Product;
      if (isProduct) gift.Content = sheet.Number(table.Product);
      gift.Amount = isProduct ? 1 : sheet.Number(table.Amount);
      if (*table.Sku) gift.Sku = skus == parents.end() ? sheet[table.Sku] : SkuIn(skus->second, sheet[table.Sku]);
      if (!isProduct || gift.Content != 0) gifts.push_back(std::move(gift));
    });
  }
  AddVisits(catalogue, gifts);
  return gifts;
}
