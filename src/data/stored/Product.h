#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB::Stored {

// What the catalogue says of a product.
class Product : public SQLite::Row<Product> {
 public:
  // What a product is used for; all that apply stand in Usage.
  static constexpr std::string_view UsageContestAward = "<contest_award>";
  static constexpr std::string_view UsageCareerAward = "<career_award>";
  static constexpr std::string_view UsageDealProduct = "<deal_product>";
  static constexpr std::string_view UsageGoalProduct = "<goal_product>";
  static constexpr std::string_view UsageEndlessTreasureProduct = "<endlessTreasure_product>";
  static constexpr std::string_view UsageCollectionProduct = "<collection_product>";
  static constexpr std::string_view UsageBookOfTreasureProduct = "<bot_product>";
  static constexpr std::string_view UsageIAPPackProduct = "<iap_pack>";

  std::optional<std::string> Name;
  int ProductId = 0;
  bool IsHidden = false;
  int ItemId = 0;
  int AnimationId = 0;
  int DealId = 0;
  int CategoryId = 0;
  int MetaCategoryId = 0;
  std::optional<std::string> CategoryName;
  DateTime Expiry, ReleaseDate;
  std::optional<std::string> Season;
  std::optional<std::string> CurrencyTypeString;
  std::optional<std::string> BrandName;
  int BrandId = 0;
  int Amount = 0;  // the price
  std::optional<std::string> TattooUILabel;
  std::optional<std::string> ColorTags, FeatureTags;  // "<3><12>"
  std::optional<std::string> AssetTypeString;
  int SortingOrder = 0;
  int DiscountedCost = 0;
  std::optional<std::string> DiscountPercent;
  std::optional<std::string> Usage;
  int Beauty = 0;  // in percent
  int UnlockLevel = 0;
  struct Fields : FieldList<&Product::Name, &Product::ProductId, &Product::IsHidden, &Product::ItemId, &Product::AnimationId,
                            &Product::DealId, &Product::CategoryId, &Product::MetaCategoryId, &Product::CategoryName,
                            &Product::Expiry, &Product::ReleaseDate, &Product::Season, &Product::CurrencyTypeString,
                            &Product::BrandName, &Product::BrandId, &Product::Amount,
                            Column<"tattoo_u_i_label">(&Product::TattooUILabel), &Product::ColorTags, &Product::FeatureTags,
                            &Product::AssetTypeString, &Product::SortingOrder, &Product::DiscountedCost,
                            &Product::DiscountPercent, &Product::Usage, &Product::Beauty, &Product::UnlockLevel> {};
  struct PrimaryKey : FieldList<&Product::ProductId> {};
  struct Indexed : FieldList<&Product::ItemId, &Product::CategoryId, &Product::BrandId> {};

  bool IsUsageContestAward() const { return IsUsedFor(UsageContestAward); }
  bool IsUsageCareerAward() const { return IsUsedFor(UsageCareerAward); }
  bool IsUsageDealProduct() const { return IsUsedFor(UsageDealProduct); }
  bool IsUsageGoalProduct() const { return IsUsedFor(UsageGoalProduct); }
  bool HasColor(int id) const { return HasTag(ColorTags, id); }
  bool HasFeature(int id) const { return HasTag(FeatureTags, id); }

 private:
  static bool HasTag(const std::optional<std::string>& tags, int id) {
    return tags && tags->find('<' + std::to_string(id) + '>') != std::string::npos;
  }
  bool IsUsedFor(std::string_view mark) const { return Usage && Usage->find(mark) != std::string::npos; }
};

}  // namespace Tovani::KIV::DB::Stored
