#include "dressup/DressupElementViewModel.h"

#include <cmath>

#include "avatar/CharacterManager.h"
#include "data/db/Request.h"
#include "dressup/ProductScreens.h"
#include "rewards/Charge.h"
#include "shell/GameManager.h"
#include "shop/DealService.h"
#include "shop/ProductPreviewView.h"
#include "ui/UIViewController.h"

namespace {

constexpr int ResetPriceOfGifts = 100, CoinsForGem = 20;
constexpr float BarStays = 0.2f;  // seconds, full

}  // namespace

bool DressupElementViewModel::IsWearing() const { return Product && CharacterManager::Instance()->IsEquipped(Product); }

bool DressupElementViewModel::IsRequestPresetProduct() const {
  const auto screen = UIViewController::Instance().GetView<IDressupScreen>();
  const auto customer = screen ? screen->Customer() : nullptr;
  return customer && Product &&
         std::ranges::any_of(customer->PresetProduct(), [&](const auto& one) { return one->ProductId == Product->ProductId; });
}

bool DressupElementViewModel::IsOwned() const { return Product && (Product->IsOwned() || IsRequestPresetProduct()); }

int DressupElementViewModel::ResetPrice() const {
  if (Product->Amount < 1) return ResetPriceOfGifts;
  if (Product->CurrencyType() == CurrencyType::CURRENCY_GEM) return Product->Amount;
  return int(std::nearbyint(float(Product->Amount) / CoinsForGem));
}

void DressupElementViewModel::OnWearButtonClicked() {
  if (!Product) return;
  if (!CanWearProduct) return OnProductWeared();
  if (Product->IsUsageDealProduct() && !Product->IsOwnedOrRented()) return DealService::Show(*Product);
  const auto show = [this](const std::string&, std::int64_t received, std::int64_t total) {
    SetProgress(received, total);
    SetShowProgressBar(true);
  };
  CharacterManager::Instance()->WearProduct(Product, Weared(), {}, Weakly(this, show));
}

void DressupElementViewModel::OnBuyButtonClicked() {
  if (!Product) return;
  if (!CanWearProduct) return OnProductWeared();
  if (UIViewController::Instance().GetView<IProductPreview>()) return IsWearing() ? OnProductWeared() : TryOn();
  if (Product->IsUsageDealProduct()) return DealService::Show(*Product);
  ProductPreviewViewModel::OpenBesideHer(Product, Weakly(this, [this] { OnProductWeared(); }));
  TryOn();
}

void DressupElementViewModel::TryOn() {
  if (!IsWearing()) CharacterManager::Instance()->WearProduct(Product, Weared());
}

// While the product was on its way, the player may have left the list.
std::function<void()> DressupElementViewModel::Weared() {
  return [tile = Ref(this)] {
    if (tile) return tile->OnProductWeared();
    if (const auto screen = UIViewController::Instance().GetView<IDressupScreen>()) screen->UpdateElement();
  };
}

void DressupElementViewModel::OnProductWeared() {
  if (CharacterManager::IsHere(*Product)) GameManager::Instance()->HideUnstableNetworkIcon();
  else if (CanWearProduct) GameManager::Instance()->ShowUnstableNetworkIcon();
  SetProgress(1, 1);
  GameManager::Instance()->Delay(BarStays, Weakly(this, [this] { SetShowProgressBar(false); }));
  if (OnWearBtnClicked) OnWearBtnClicked(*this);
}

void DressupElementViewModel::SetProgress(std::int64_t progress, std::int64_t total) {
  progress_ = progress;
  total_ = total;
  OnPropertyChanged<&DressupElementViewModel::Progress>();
}

void DressupElementViewModel::SetShowProgressBar(bool show) {
  showProgressBar_ = show;
  OnPropertyChanged<&DressupElementViewModel::ShowProgressBar>();
}

// A second tap finds it as good as new already.
void DressupElementViewModel::OnUsedButtonClicked() {
  if (!Product || !Product->HasUsed()) return;
  if (!Charge(TransactionPlace::ResetUsedProduct, {{RewardType::Gem, ResetPrice()}})) return;
  Product->SetToUnused();
  OnPropertyChanged<&DressupElementViewModel::ShowUnusedNotify>();
}

void DressupElementViewModel::OnBookmarkButtonClicked() {
  if (!Product) return;
  Product->ToggleBookmark();
  if (OnBookmarkBtnClickedAction) OnBookmarkBtnClickedAction(*this);
}
