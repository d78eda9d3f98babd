#include "dressup/DressupElementView.h"

#include "base/Needed.h"
#include "core/extensions/ImageExtensions.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Brand.h"
#include "dressup/Bookmark.h"
#include "dressup/ProductScreens.h"
#include "player/UsedProductService.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/AtlasManager.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

using Tovani::KIV::DB::Product;

static const Registered<DressupElementView> registered;
static const Registered<DressupElementListAdapter> registeredList;
static const Sample<DressupElementView> sample([](auto& view) {
  static const auto tile = std::make_shared<DressupElementViewModel>(Service<AppDataService>()->GetProducts(0, 1, {}).front());
  view.SetItemData(tile.get(), 0);
});

namespace {

auto& UsedProducts() { return Service<UsedProductService>(); }

// Beginners dress her for challenges without a thought of money. A battle asks them for it as soon as all others.
bool MayBuy() {
  const auto screen = UIViewController::Instance().GetView<IDressupScreen>();
  return BaseViewModel::UserDataService()->SubmittedChallengeCount() > 1 || (screen && screen->IsForOwnClothes());
}

// What belongs to a deal is paid there only.
bool HasPrice(const Product& product) { return product.Amount >= 1 && !product.IsUsageDealProduct(); }
std::string PriceOf(const Product& product) {
  if (HasPrice(product)) return ToText(product.Amount);
  return product.IsUsageDealProduct() ? "" : BaseViewModel::GlobalNamingText()->Free();
}

}  // namespace

void DressupElementView::ShowItem() {
  ShowProduct(Needed(ViewModel().Product));
  ShowPicture();
  BindButtons();
  Follow<&DressupElementViewModel::ShowProgressBar>(ActiveOf(ProgressBar));
  Follow<&DressupElementViewModel::Progress>([this](std::int64_t progress) {
    if (const auto total = ViewModel().Total(); total >= 1) ProgressBar->SetProgress(float(progress) / float(total) * 100);
  });
  Follow<&DressupElementViewModel::ShowBubble>([this](bool show) { ShowTakeOffBubble(show); });
  UpdateUI();
  ResetUsedNotify->SetActive(false);
  RegisterBind(ViewModel().Bind<&DressupElementViewModel::ShowUnusedNotify>(this, [this] {
    UpdateUI();
    ResetUsedNotify->SetActive(true);
  }));
}

void DressupElementView::ShowProduct(const Product& product) {
  const auto texts = BaseViewModel::GlobalNamingText();
  const bool showsIds = GameManager::DebugMode && GameManager::Instance()->ShowDebugUI;
  ProductIdText->SetText(showsIds ? Format("{0}\n{1}", product.ProductId, product.Usage.value_or("")) : "");
  ProductName->SetText(ViewModel().Name());
  const auto brand = product.Brand();
  SeasonText->SetText(product.LocaleSeason());
  BrandName->Owner().SetActive(brand != nullptr);
  if (brand) BrandName->SetText(brand->LocaleDisplayName());
  Cost->SetText(PriceOf(product));
  CurrencyIcon->Owner().SetActive(HasPrice(product));
  AdText->SetText(Format("{0} {1}", product.DiscountPercent.value_or(""), texts->Off()));
  ResetUsedCost->SetText(ToText(ViewModel().ResetPrice()));
}

// A tile that shows the right picture keeps it.
void DressupElementView::ShowPicture() {
  const std::string picture = ViewModel().Thumbnail();
  if (Icon->Sprite && Icon->Sprite->Name == picture) return;
  LoadingIcon->SetActive(true);
  ImageBindAction::OnUnRegister(*Icon);
  ImageBindAction().OnValueChanged(*Icon, picture, Weakly(this, [this] { LoadingIcon->SetActive(false); }));
}

void DressupElementView::ShowBookmark() { ::ShowBookmark(*ProductBookmark, *ViewModel().Product); }

void DressupElementView::BindButtons() {
  const auto buy = [this] { ViewModel().OnBuyButtonClicked(); };
  OnTap<&DressupElementView::WearBtn>([this] { ViewModel().OnWearButtonClicked(); });
  OnTap<&DressupElementView::BuyBtn>(buy);
  OnTap<&DressupElementView::AdBtn>(buy);
  OnTap<&DressupElementView::AdRentBtn>(buy);
  OnTap<&DressupElementView::WearingBuyBtn>([buy] {
    SoundManager::Instance()->Play(SoundTag::NormalButton);
    buy();
  });
  OnTap<&DressupElementView::BtnUsed>([this] {
    UsedProducts()->AddToResetUsedClickedProductIdList(ViewModel().Product->ProductId);
    UpdateUI();
  });
  OnTap<&DressupElementView::BtnResetUsedConfirm>([this] {
    UsedProducts()->RemoveFromResetUsedClickedProductIdList(ViewModel().Product->ProductId);
    ViewModel().OnUsedButtonClicked();
  });
  OnTap<&DressupElementView::BookmarkBtn>([this] {
    ViewModel().OnBookmarkButtonClicked();
    ShowBookmark();
  });
}

void DressupElementView::UpdateUI() {
  const DressupElementViewModel& tile = ViewModel();
  const Product& product = *tile.Product;
  if (!Icon->Sprite && !LoadingIcon->ActiveSelf()) ShowPicture();  // it couldn't be had the last time
  ShowBookmark();
  const bool isGuests = tile.IsRequestPresetProduct(), isOwned = isGuests || product.IsOwned(), isRented = product.IsRented();
  const bool isWearing = tile.IsWearing(), isWorn = isWearing && tile.CanHighlightProduct, isUsed = product.HasUsed();
  Background->SetStyle(isWorn ? "worn cell" : "cell");
  ShowPrices(isWorn, isOwned || isRented);
  if (!isWearing) UsedProducts()->RemoveFromResetUsedClickedProductIdList(product.ProductId);
  ShowReset(isWorn && (isOwned || isRented) && !isGuests && isUsed);
  ProductNewFlag->SetActive(!isOwned && product.IsNew());
  ProductUnusedFlag->SetActive(isOwned && !isUsed);
  ProductOwnedFlag->SetActive(isOwned && isUsed && !isGuests);
  ProductRentedFlag->SetActive(isRented && !isGuests);
  ProductDealFlag->SetActive(!isOwned && product.IsUsageDealProduct());
}

void DressupElementView::ShowPrices(bool isWorn, bool isOwnedOrRented) {
  const Product& product = *ViewModel().Product;
  const bool isForSale = !isOwnedOrRented && MayBuy() && (product.CanBuy() || product.IsUsageDealProduct());
  const bool canBorrow = isForSale && product.CanRent() && BaseViewModel::UserDataService()->CanShowRentVideo() &&
                         Service<AdMobService>()->CanShowRewardAd();
  BuyBtn->Owner().SetActive(isForSale);
  const bool showsPill = isForSale && isWorn && HasPrice(product);  // only a price lies on it
  WearingBuyBtn->Owner().SetActive(showsPill);
  AdRentBtn->Owner().SetActive(canBorrow);
  AdBtn->Owner().SetActive(showsPill && !canBorrow);
  const auto colors = AtlasManager::Instance();
  Cost->Color = showsPill ? colors->LightTextColor : colors->DarkTextColor;  // on the button, or beside it
  const bool isWhite = showsPill && product.CurrencyType() == CurrencyType::CURRENCY_GEM;  // violet can't be seen on rose
  const std::string_view icon = isWhite ? "icon-diamond" : product.CurrencySpriteName();
  ImageExtensions::SetSprite(*CurrencyIcon, *colors->MainUIAtlas, icon);
}

void DressupElementView::ShowReset(bool isOffered) {
  const bool isAccepted = ViewModel().Product->HasClickedResetUnused();
  BtnUsed->Owner().SetActive(isOffered && !isAccepted);
  BtnResetUsedConfirm->Owner().SetActive(isOffered && isAccepted);
}

void DressupElementView::ShowTakeOffBubble(bool show) {
  BubbleText->SetActive(show, false);
  const auto effects = UIEffectManager::Instance();
  if (!show) return effects->DisableHighlight(RectTransform());
  BubbleText->SetText(BaseViewModel::GlobalNamingText()->TakeOffItemBubble());
  MaskParam mask{true, true};
  mask.highlightCallback = Weakly(this, [this] { ViewModel().OnWearButtonClicked(); });
  mask.bgCallback = Weakly(this, [this] { BubbleText->Replay(); });
  effects->Highlight(RectTransform(), false, mask);
}
