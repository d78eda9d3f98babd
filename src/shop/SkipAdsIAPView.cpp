#include "shop/SkipAdsIAPView.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"

static const Registered<SkipAdsIAPView> registered;
static const Delivery delivery("AdsFree", [](const Order&) {
  Player().SetIsAdsFree(true);
  Player().Save(false);
}, [](const std::string& sku) -> std::optional<Order> {
  if (sku.empty() || sku != SkipAdsIAPViewModel::SKU()) return std::nullopt;
  return SkipAdsIAPViewModel::Order();
});

std::string SkipAdsIAPViewModel::SKU() {
  return Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(FirebaseRemoteConfigService::Tag::AdsFree_IAP_SKU);
}

::IAPObject SkipAdsIAPViewModel::IAPObject() {
  ::IAPObject sold;
  sold.Id = 1, sold.IAPType = IAPType::AdsFree, sold.Sku = SKU(), sold.Price = ::IAPObject::PriceIn(SKU());
  return sold;
}

::Order SkipAdsIAPViewModel::Order() { return {"AdsFree", IAPObject(), ::GlobalNamingText::InUse()->NoMoreFilms()}; }

std::string SkipAdsIAPViewModel::Price() const { return IAPManager::PriceOf(SKU()); }

void SkipAdsIAPViewModel::FetchPrice() {
  if (SKU().empty()) return;
  IAPManager::Instance()->FetchAdditionProduct(SKU(), Weakly(this, [this](const auto&) {
    OnPropertyChanged<&SkipAdsIAPViewModel::Price>();
  }));
}

void SkipAdsIAPViewModel::OnBtnClicked() {
  if (IAPService::IsPurchasing()) return;
  ShowLoadingIcon();
  const auto thank = Weakly(this, [this] { CloseLoadingIcon(), SoundManager::Instance()->Play(SoundTag::LevelUp); });
  IAPService::Purchase(Order(), thank, Weakly(this, [this] { CloseLoadingIcon(); }));
}

void SkipAdsIAPView::FinishInit() {
  OnTap<&SkipAdsIAPView::BuyBtn>([this] { ViewModel().OnBtnClicked(); });
  Follow<&SkipAdsIAPViewModel::Price>([this](const std::string& price) { BuyBtn->SetLabel(price); });
  ViewModel().FetchPrice();
}
