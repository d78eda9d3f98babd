#pragma once
#include "data/Remembered.h"
#include "data/stored/Product.h"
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
class Product : public Stored::Product, public IDressupObject {
 public:
  // From a table: a missing text is an empty one, and dates are for the tools only.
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
  std::string LocaleSeason() const;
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

 private:
  mutable std::weak_ptr<::AppDataService> appDataService_;  // it keeps products itself
  Remembered<DB::Item> item_;
  Remembered<DB::Animation> animation_;
  Remembered<DB::Brand> brand_;
  Remembered<DB::Deal> deal_;
  RememberedList<DB::FeatureTag> featureTags_;
  RememberedList<DB::ColorTag> colorTags_;
};

}  // namespace Tovani::KIV::DB
