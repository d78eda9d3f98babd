#include "data/db/Product.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Format.h"
#include "base/Log.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/Localized.h"
#include "data/db/Item.h"
#include "player/UsedProductService.h"
#include "player/UserDataService.h"
#include "rewards/CurrencyTool.h"
#include "shell/ServiceManager.h"

namespace Tovani::KIV::DB {

namespace {

constexpr int FirstBeautyOutOfRent = 50;

bool Says(const std::optional<std::string>& text, std::string_view part) {
  return text && text->find(part) != std::string::npos;
}

auto& UsedProducts() { return Service<UsedProductService>(); }

}  // namespace

std::shared_ptr<::AppDataService> Product::AppDataService() const {
  auto service = appDataService_.lock();
  if (!service) appDataService_ = service = Service<::AppDataService>().Get();
  Require(service != nullptr, "the game's data is open");
  return service;
}
std::shared_ptr<::UserDataService> Product::UserDataService() const { return Service<::UserDataService>().Get(); }

// What it is

DB::ProductType Product::ProductType() const {
  if (Says(AssetTypeString, "faceAnimationType")) return DB::ProductType::FaceAnimation;
  if (Says(AssetTypeString, "bodyAnimationType")) return DB::ProductType::BodyAnimation;
  return Says(AssetTypeString, "jsonType") ? DB::ProductType::Json : DB::ProductType::Ozu;
}

::CurrencyType Product::CurrencyType() const {
  return Says(CurrencyTypeString, "Gem") ? ::CurrencyType::CURRENCY_GEM : ::CurrencyType::CURRENCY_COIN;
}
std::string_view Product::CurrencySpriteName() const { return CurrencyTool::GetCurrencyIcon(CurrencyType()); }

std::string Product::Thumbnail() const {
  if (const auto item = Item()) return item->Thumbnail();
  return Format("Images/2x/Animation/icon/{0}.etc2.pvr", AnimationId);
}

std::string Product::LocaleName() const { return Localized<&LocalizationService::GetProductName>(ProductId); }
std::string Product::LocaleSeason() const { return GlobalNamingText::InUse()->Read(Season.value_or("")); }

std::shared_ptr<DB::Item> Product::Item() const {
  const DB::ProductType type = ProductType();
  if (type == DB::ProductType::BodyAnimation || type == DB::ProductType::FaceAnimation) return nullptr;
  return item_.Or([&]() -> std::shared_ptr<DB::Item> {
    try {
      return AppDataService()->GetItemByItemId(ItemId);
    } catch (const std::exception&) {
      LogError(Format("{0}::Cannot get item from product Id: {1}", type, ProductId));
      return nullptr;
    }
  });
}

std::shared_ptr<DB::Animation> Product::Animation() const {
  const auto animation = animation_.Or([this] { return AnimationId > 0 ? AppDataService()->GetAnimation(AnimationId) : nullptr; });
  if (!animation) LogWarning(Format("Not suppose to get animation while product {0} is {1}", ProductId, AssetTypeString.value_or("")));
  return animation;
}

std::shared_ptr<DB::Brand> Product::Brand() const {
  return brand_.Or([this] { return AppDataService()->GetBrandById(BrandId); });
}

std::shared_ptr<DB::Deal> Product::Deal() const {
  if (!IsUsageDealProduct()) return nullptr;
  return deal_.Or([this] { return Service<::AppDataService>()->GetDealByProductId(ProductId); });
}

const std::vector<std::shared_ptr<DB::FeatureTag>>& Product::FeatureTagList() const {
  return featureTags_.Or([this] { return AppDataService()->GetFeatureTagById(SpliteWithComma(FeatureTags.value_or(""))); });
}
const std::vector<std::shared_ptr<DB::ColorTag>>& Product::ColorTagList() const {
  return colorTags_.Or([this] { return AppDataService()->GetColorTagById(SpliteWithComma(ColorTags.value_or(""))); });
}

std::string Product::SpliteWithComma(std::string_view tags) {
  if (tags.starts_with('<')) tags.remove_prefix(1);
  if (tags.ends_with('>')) tags.remove_suffix(1);
  std::string list(tags);
  std::ranges::replace(list, '<', ',');
  std::ranges::replace(list, '>', ' ');
  return list;
}

// What it is to the player

bool Product::ToggleBookmark() const { return Service<::UserDataService>()->ToggleBookmark(ProductId); }
bool Product::HasBookmark() const { return Service<::UserDataService>()->HasBookmarked(ProductId); }
bool Product::HasUsed() const { return UsedProducts()->HasUsed(ProductId); }
bool Product::HasClickedResetUnused() const { return HasUsed() && UsedProducts()->HasClickedResetUsed(ProductId); }
void Product::SetToUnused() const { UsedProducts()->SetToUnusedProduct(ProductId); }
DateTime Product::UsedDate() const { return UsedProducts()->GetUsedProductDate(ProductId); }
TimeSpan Product::RefreshRemainTime() const { return UsedProducts()->GetRefreshRemainTime(ProductId); }
float Product::RefreshRemainTimePercent() const { return UsedProducts()->GetRefreshRemainTimePercent(ProductId); }

bool Product::IsOwned() const {
  const auto player = KnownPlayer();
  return player && Contains(player->OwenedProducts, ProductId);
}
bool Product::IsRented() const {
  const auto player = KnownPlayer();
  return player && Contains(player->RentedProducts, ProductId);
}
bool Product::CanRent() const { return !IsOwnedOrRented() && !IsHidden && Beauty < FirstBeautyOutOfRent; }
bool Product::IsNew() const { return Contains(AppDataService()->DailyNewProductIds(), ProductId); }
bool Product::IsLockedByLevel() const {
  const auto player = KnownPlayer();
  return player && player->UserLevel() < UnlockLevel;
}

}  // namespace Tovani::KIV::DB
