#include "Gifts.h"
#include "Rules.h"
#include "base/Parse.h"
#include "data/db/AllRows.h"
#include "data/db/Item.h"
#include "data/db/Presets.h"
#include "data/db/Product.h"
#include "rewards/RewardType.h"

using namespace Tovani::KIV::DB;

namespace {

// Looks up the ids that rows mention. 0 mentions nothing.
class Mentions {
 public:
  Mentions(const Catalogue& catalogue, Findings& findings) : catalogue_(catalogue), findings_(findings) {}

  // Every id in these columns is one of Target's.
  template <class Target, auto... Columns, class Row>
  void Of(const Catalogue::Rows<Row>& rows) const {
    const auto known = catalogue_.Ids<Target>();
    for (const auto& row : rows)
      (Check<Target>(known, NameOfType<Row>(), Catalogue::IdOf(*row), NameOf<Columns>(), (*row).*Columns), ...);
  }
  template <class Target, class Row, auto... Columns>
  void In() const { Of<Target, Columns...>(catalogue_.All<Row>()); }

  // A list like ["12", "7"].
  template <class Target>
  void InList(std::string_view table, const auto& id, std::string_view column, const std::optional<std::string>& list) const {
    const auto known = catalogue_.Ids<Target>();
    for (const auto& entry : PresetIds(list)) Check<Target>(known, table, id, column, ParseInt(entry).value_or(-1));
  }

 private:
  template <class Target>
  void Check(const std::set<int>& known, std::string_view table, const auto& id, std::string_view column, int mentioned) const {
    if (mentioned != 0 && !known.contains(mentioned))
      findings_.Add(table, id, "{0} is {1}, and there is no such {2}", column, mentioned, NameOfType<Target>());
  }

  const Catalogue& catalogue_;
  Findings& findings_;
};

template <class Row>
void CheckRequirements(const Mentions& mentions, const Catalogue::Rows<Row>& rows) {
  mentions.Of<Brand, &Row::BrandId, &Row::BrandOrId>(rows);
  mentions.Of<MetaCategory, &Row::MetaId, &Row::MetaOrId>(rows);
  mentions.Of<Category, &Row::CatSubId, &Row::CatSubOrId>(rows);
  mentions.Of<Product, &Row::ProductId, &Row::ProductOrId>(rows);
  mentions.Of<ColorTag, &Row::ColorId, &Row::ColorOrId>(rows);
  mentions.Of<FeatureTag, &Row::FeatureId, &Row::FeatureOrId>(rows);
}

void CheckProducts(const Mentions& mentions) {
  mentions.In<Item, Product, &Product::ItemId>();
  mentions.In<Animation, Product, &Product::AnimationId>();
  mentions.In<Category, Product, &Product::CategoryId>();
  mentions.In<Brand, Product, &Product::BrandId>();
  mentions.In<Category, Item, &Item::CategoryId>();
}

void CheckChallenges(const Mentions& mentions, const Catalogue& catalogue) {
  mentions.In<Career, CareerHint, &CareerHint::CareerId>();
  mentions.In<Career, CareerCondition, &CareerCondition::CareerId>();
  mentions.In<Category, CareerCondition, &CareerCondition::CategoryId>();
  mentions.In<FeatureTag, CareerCondition, &CareerCondition::TagId>();
  mentions.In<ColorTag, CareerCondition, &CareerCondition::ColorId>();
  mentions.In<Career, CareerRequirement, &CareerRequirement::CareerId>();
  mentions.In<Request, RequestRequirement, &RequestRequirement::RequestId>();
  mentions.In<Battle, BattleRequirement, &BattleRequirement::BattleId>();
  CheckRequirements(mentions, catalogue.All<CareerRequirement>());
  CheckRequirements(mentions, catalogue.All<RequestRequirement>());
  CheckRequirements(mentions, catalogue.All<BattleRequirement>());
  CheckRequirements(mentions, catalogue.ContestRequirements);

  mentions.In<AvatarCustomer, Request, &Request::CustomerId>();
  mentions.In<RequestStar, RequestReward, &RequestReward::RequestStarId>();
  mentions.In<DealTheme, Battle, &Battle::TargetDealThemeId>();
  mentions.Of<DealTheme, &Contest::TargetDealThemeId>(catalogue.Contests);
}

void CheckOffers(const Mentions& mentions) {
  mentions.In<DealTheme, Deal, &Deal::DealThemeId>();
  mentions.In<Product, Deal, &Deal::PreviewProductId>();
  mentions.In<Deal, DealContent, &DealContent::DealId>();
  mentions.In<IAPPack, IAPPackContent, &IAPPackContent::IAPPackId>();
}

void CheckLists(const Mentions& mentions, const Catalogue& catalogue) {
  for (const auto& career : catalogue.All<Career>()) {
    mentions.InList<Category>("Career", career->CareerId, "PresetCategory", career->PresetCategoryString);
    mentions.InList<Product>("Career", career->CareerId, "PresetProduct", career->PresetProductString);
  }
  for (const auto& customer : catalogue.All<AvatarCustomer>())
    mentions.InList<Product>("AvatarCustomer", customer->CustomerId, "PresetProduct", customer->PresetProduct);
  for (const auto& setting : catalogue.All<GeneralConfig>())
    if (setting->Key->ends_with("Items")) mentions.InList<Product>("GeneralConfig", *setting->Key, "Value", setting->Value);
}

// What two people have added at the same time may have got one number.
void CheckIds(const Catalogue& catalogue, Findings& findings) {
  for (const std::string& file : catalogue.Tables("Balancing")) {
    Sheet sheet(file);
    std::set<std::string> ids;
    sheet.ForEachRow([&] {
      if (!ids.insert(sheet.Id()).second) findings.Add(std::filesystem::path(file).stem().string(), sheet.Id(), "stands in two rows");
    });
  }
}

// Tables that the game's databases don't hold

void CheckSheets(const Catalogue& catalogue, Findings& findings) {
  constexpr struct { const char *Table, *Column, *Target; } mentions[] = {
      {"BookOfTreasureContent", "BookOfTreasureId", "BookOfTreasure"},
      {"EndlessTreasureContent", "EndlessTreasureId", "EndlessTreasure"},
      {"EndlessVideoContent", "EndlessVideoId", "EndlessVideo"},
      {"GrowthFundReward", "TierLevel", "GrowthFundTier"},
      {"Sticker", "StickerAlbumId", "StickerAlbum"},
      {"StickerAlbumReward", "StickerAlbumId", "StickerAlbum"},
      {"CollectionContent", "CollectionId", "Collection"},
      {"SpinWheelTierContent", "TierLevel", "SpinWheelTier"},
      {"ContestRequirement", "ContestId", "Contest"},
      {"ContestGoal", "RewardCollectionCardId", "Collection"},
      {"AppLibrary3dTemplateLayer", "AppLibrary3dLayerId", "AppLibrary3dLayerList"},
      {"AppLibrary3dLayerConflicts", "AppLibrary3dLayer1Id", "AppLibrary3dLayerList"},
      {"AppLibrary3dLayerConflicts", "AppLibrary3dLayer2Id", "AppLibrary3dLayerList"}};
  for (const auto& [table, column, target] : mentions) {
    const auto known = catalogue.Balancing(target).Ids();
    Sheet sheet = catalogue.Balancing(table);
    sheet.ForEachRow([&, column = column, table = table, target = target] {
      if (sheet[column] != "0" && !known.contains(sheet[column]))
        findings.Add(table, sheet.Id(), "{0} is {1}, and there is no such {2}", column, sheet[column], target);
    });
  }
}

// A card that belongs to collection 0 is one of any collection.
void CheckContents(const Catalogue& catalogue, Findings& findings) {
  const std::map<RewardType, std::set<std::string>> contents = {{RewardType::CollectionCard, catalogue.Balancing("Collection").Ids()},
                                                                {RewardType::SpinWheel, catalogue.Balancing("SpinWheelTier").Ids()}};
  constexpr std::pair<const char*, const char*> tables[] = {
      {"IAPPackContent", "RewardContentId"}, {"BookOfTreasureContent", "RewardContentId"}, {"SpinWheelTierContent", "RewardTypeContent"},
      {"RequestReward", "Value"}};
  for (const auto& [table, column] : tables) {
    Sheet sheet = catalogue.Balancing(table);
    sheet.ForEachRow([&, table = table, column = column] {
      const auto type = RewardType(sheet.Number("RewardTypeId"));
      const auto known = contents.find(type);
      const bool isAny = type == RewardType::CollectionCard && sheet.Number(column) == 0;
      if (known != contents.end() && !isAny && !known->second.contains(sheet[column]))
        findings.Add(table, sheet.Id(), "{0} is {1}, and there is no such {2}", column, sheet[column], type);
    });
  }
}

void CheckGifts(const Catalogue& catalogue, Findings& findings) {
  const auto products = catalogue.Ids<Product>();
  for (const Gift& gift : AllGifts(catalogue))
    if (gift.Content != 0 && !products.contains(gift.Content))
      findings.Add(gift.Table, gift.Row, "gives {0}, and there is no such Product", gift.Content);
}

}  // namespace

void CheckReferences(const Catalogue& catalogue, Findings& findings) {
  CheckIds(catalogue, findings);
  const Mentions mentions(catalogue, findings);
  CheckProducts(mentions);
  CheckChallenges(mentions, catalogue);
  CheckOffers(mentions);
  CheckLists(mentions, catalogue);
  CheckSheets(catalogue, findings);
  CheckContents(catalogue, findings);
  CheckGifts(catalogue, findings);
}
