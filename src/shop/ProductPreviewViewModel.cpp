#include "avatar/CharacterManager.h"
#include "dressup/DressupBackgroundView.h"
#include "dressup/DressupView.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/BuyProductCompletePopupView.h"
#include "rewards/Charge.h"
#include "rewards/RewardManager.h"
#include "shell/BuildManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shop/BoughtProduct.h"
#include "shop/DealService.h"
#include "shop/ProductPreviewView.h"
#include "shop/ReducePricePopupView.h"
#include "ui/UIViewController.h"

namespace {

Ref<DressupView> Dressup() { return UIViewController::Instance().GetView<DressupView>(); }

EventParameters ChallengeParameters() {
  const auto dressup = Dressup();
  const auto challenge = dressup ? dressup->ViewModel().Context() : nullptr;
  return challenge ? challenge->Parameters() : EventParameters();
}

}  // namespace

void ProductPreviewViewModel::OpenBesideHer(const Product& product, Action onComplete) {
  UIViewController::Instance().LoadView<ProductPreviewView>(
      [&](auto&, auto& preview) { preview.Init(product, false, std::move(onComplete)); });
  if (const auto dressup = Dressup()) dressup->ViewModel().OnPreviewOpened();
}

void ProductPreviewViewModel::Init(Product product, bool showAvatar, Action onComplete) {
  selected_ = product;
  Init(Products{std::move(product)}, showAvatar, std::move(onComplete));
}

void ProductPreviewViewModel::Init(int zoomLevel, std::string bgPath, const Products& products, bool showAvatar,
                                   Action onBuyRentProductComplete) {
  firstZoomLevel_ = zoomLevel;
  showAvatar_ = showAvatar;
  onComplete_ = std::move(onBuyRentProductComplete);
  if (showAvatar) DressHer(std::move(bgPath), products);
  for (const auto& product : products) {
    const auto& tile =
        tiles_.emplace_back(std::make_shared<DressupElementViewModel>(product, [this](auto& one) { OnWearingButtonClicked(one); }));
    tile->CanWearProduct = tile->CanHighlightProduct = false;
  }
  AdLoaded = IsFilmThere();
  const auto tell = [this] { OnPropertyChanged<&ProductPreviewViewModel::SelectedProduct>(); };
  RegisterBind(Player().Bind<&UserData::OwenedProducts>(this, tell));  // bought here, or come with a deal or a level
}

void ProductPreviewViewModel::DressHer(std::string bgPath, const Products& products) {
  UIViewController::Instance().LoadView<DressupBackgroundView>([&](auto&, auto& backdrop) { backdrop.Init(std::move(bgPath)); });
  const auto characters = CharacterManager::Instance();
  characters->ShowCharacter(true);
  if (selected_ && characters->IsEquipped(selected_)) return;
  ShowLoadingIcon();
  const auto onWeared = Weakly(this, [this] { CloseLoadingIcon(); });
  if (!selected_) return characters->WearProduct(products, onWeared, {}, true);
  // Fetched first: once the preview has closed, nothing may be put on her any more.
  characters->CheckAndDownloadProducts(products,
                                       Weakly(this, [this, onWeared] { CharacterManager::Instance()->WearProduct(selected_, onWeared); }));
}

// She wears what she wore before. An outfit that is still on its way belongs to nobody any more.
void ProductPreviewViewModel::Close() {
  if (std::exchange(showAvatar_, false)) {
    const auto characters = CharacterManager::Instance();
    ++characters->MainCharacter()->RequestedOutfits;
    characters->UndoAll();
    characters->ShowCharacter(false);
    UIViewController::Instance().CloseAllView<DressupBackgroundView>();
  }
  BaseViewModel::Close();
}

void ProductPreviewViewModel::OnBackClicked() {
  if (tiles_.size() < 2 || !selected_) UIViewController::Instance().CloseView(this);
  else Select(nullptr);
}

void ProductPreviewViewModel::OnWearingButtonClicked(const DressupElementViewModel& tile) {
  const Product product = tile.Product;
  if (!product->IsOwnedOrRented()) DealService::Show(*product);
  if (product->CanBuy() || product->IsOwnedOrRented()) Select(product);
}

// Buying

// A second tap finds it bought.
void ProductPreviewViewModel::OnBuyBtnClicked() {
  if (!CanBuy()) return;
  UserDataService()->LogFirstStat(ToText(StatisticsService::FirstStat::CHALLENGE_PURCHASE_ITEM), ChallengeParameters());
  const Product product = selected_;
  const int price = Price();
  if (Charge(TransactionPlace::ProductPreview, {{RewardManager::GetRewardType(product->CurrencyType()), price}})) OnBought(product, price);
}

void ProductPreviewViewModel::OnBought(const Product& product, int price) {
  AdWatched = false;
  KeepBoughtProduct(*product, price);
  if (onComplete_) onComplete_();
  const auto leave = Weakly(this, [this] { OnBackClicked(); });
  UIViewController::Instance().LoadView<BuyProductCompletePopupView>([product, leave](auto&, auto& popup) {
    popup.Init(product, false);
    popup.OnClosed += leave;
  });
}

// Films

bool ProductPreviewViewModel::CanBorrow() const {
  return AdLoaded && selected_ && selected_->CanRent() && UserDataService()->CanShowRentVideo();
}

void ProductPreviewViewModel::Watch(Action onWatched) {
  if (Player().IsAdsFree() || BuildManager::Info().IsDevelopmentEnvironment) onWatched();
  else Service<AdMobService>()->ShowRewardedAd(std::move(onWatched));
}

void ProductPreviewViewModel::OnRentWatcdAdBtnClicked() {
  if (!CanBorrow()) return;
  Watch([product = selected_, preview = Ref(this)] {
    const auto player = UserDataService();
    player->AddRentedProduct(product->ProductId);
    player->SetDailyWatchedRentAdCount(player->DailyWatchedRentAdCount() + 1);
    if (preview) preview->OnBorrowed();
  });
}

void ProductPreviewViewModel::OnBorrowed() {
  if (onComplete_) onComplete_();
  UIViewController::Instance().CloseView(this);
}

void ProductPreviewViewModel::OnDiscountWatcdAdBtnClicked() {
  if (CanEarnDiscount() && !AdWatched) Watch(Weakly(this, [this, product = selected_] { OnDiscountAdWatched(product); }));
}

void ProductPreviewViewModel::OnDiscountAdWatched(const Product& product) {
  AdWatched = true;
  discounted_ = product->ProductId;
  OnPropertyChanged<&ProductPreviewViewModel::SelectedProduct>();
  Service<StatisticsService>()->LogEvent("watch_discount_reward_video");
  UIViewController::Instance().LoadView<ReducePricePopupView>([product](auto&, auto& popup) { popup.Init(product); });
}
