#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"
#include "dressup/IDressupObject.h"
#include "rewards/CurrencyType.h"

class AppDataService;
class UserDataService;

namespace Tovani::KIV::DB {

class Animation;
class Brand;
class ColorTag;
class Deal;
class FeatureTag;

enum class ProductType { Ozu, Json, FaceAnimation, BodyAnimation };

// One thing that the player can wear, buy, rent, win or be given: a garment, a look of the face, a pose or an expression.
class Product : public SQLite::Row<Product>, public IDressupObject {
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
  DateTime Expiry, ReleaseDate;  // stored for the tools; the game doesn't read them back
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

  void SetString(std::string_view member, std::optional<std::string> value) override {
    Assign(member, std::optional(value.value_or("")));
  }
  void SetDateTime(std::string_view, DateTime) override {}

  // The game's data, for the look-ups below: that of the registry unless another was set.
  std::shared_ptr<::AppDataService> AppDataService() const;
  void SetAppDataService(const std::shared_ptr<::AppDataService>& service) { appDataService_ = service; }
  std::shared_ptr<::UserDataService> UserDataService() const;

  DB::ProductType ProductType() const;
  ::CurrencyType CurrencyType() const;
  std::string_view CurrencySpriteName() const;
  std::string Thumbnail() const;
  std::string LocaleName() const;
  std::shared_ptr<DB::Item> Item() const override;
  std::shared_ptr<DB::Animation> Animation() const;
  std::shared_ptr<DB::Brand> Brand() const;
  std::shared_ptr<DB::Deal> Deal() const;
  const std::vector<std::shared_ptr<DB::FeatureTag>>& FeatureTagList() const;
  const std::vector<std::shared_ptr<DB::ColorTag>>& ColorTagList() const;
  static std::string SpliteWithComma(std::string_view tags);  // "<3><12>" as "3 ,12"

  // What it is to the player, as things stand now.
  bool ToggleBookmark() const;
  bool HasBookmark() const;
  bool HasUsed() const;
  bool HasClickedResetUnused() const;
  void SetToUnused() const;
  DateTime UsedDate() const;
  TimeSpan RefreshRemainTime() const;
  float RefreshRemainTimePercent() const;
  bool IsOwned() const;
  bool IsRented() const;
  bool IsOwnedOrRented() const { return IsOwned() || IsRented(); }
  bool CanBuy() const { return !IsHidden; }
  bool CanRent() const;
  bool IsNew() const;
  bool IsLockedByLevel() const;

  bool IsUsageContestAward() const { return IsUsedFor(UsageContestAward); }
  bool IsUsageCareerAward() const { return IsUsedFor(UsageCareerAward); }
  bool IsUsageDealProduct() const { return IsUsedFor(UsageDealProduct); }
  bool IsUsageGoalProduct() const { return IsUsedFor(UsageGoalProduct); }

 private:
  bool IsUsedFor(std::string_view mark) const { return Usage && Usage->find(mark) != std::string::npos; }

  mutable std::weak_ptr<::AppDataService> appDataService_;  // it keeps products itself
  Remembered<DB::Item> item_;
  Remembered<DB::Animation> animation_;
  Remembered<DB::Brand> brand_;
  Remembered<DB::Deal> deal_;
  RememberedList<DB::FeatureTag> featureTags_;
  RememberedList<DB::ColorTag> colorTags_;
};

}  // namespace Tovani::KIV::DB
