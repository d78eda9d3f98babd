#include "shop/DealInfoPopupView.h"

#include "core/extensions/ImageExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "rewards/Money.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "shop/DealDetailPopupView.h"
#include "shop/DealThemeObject.h"
#include "shop/IAPService.h"
#include "shop/ProductStoreView.h"
#include "startup/Entrance.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<DealInfoPopupView> registered;
static const Sample<DealInfoPopupView> sample([](auto& view) {
  view.ViewModel().Init({DealService::AddNewDealTheme(2), DealService::AddNewDealTheme(3)});
});

using Funnel = StatisticsService::DealFunnel;

void DealInfoPopupViewModel::Init(DealService::Themes themes, int index, std::function<void()> onClosed, int deal) {
  themes_ = std::move(themes);
  index_ = index;
  target_ = deal;
  onClosed_ = std::move(onClosed);
  UpdateDealTheme();
  Service<::UserDataService>()->LogFirstStat("FIRST_DEAL_SHOWN");
  if (deal_) Service<StatisticsService>()->LogEvent(Funnel::DealPopupShow, DealService::GetLatestDealParams(deal_->DealId));
}

void DealInfoPopupViewModel::MoveTo(int index) {
  const int count = int(themes_.size());
  index_ = (index + count) % count;
  UpdateDealTheme();
}

void DealInfoPopupViewModel::UpdateDealTheme() {
  const auto deals = CurrentDealTheme()->DealList();
  target_ = std::min(target_, std::max(0, int(deals.size()) - 1));
  deal_ = deals.empty() ? nullptr : deals[std::size_t(target_)];
  if (const auto state = CurrentDealTheme()->DealThemeObject(); state && !std::exchange(state->HasRead, true))
    Service<::UserDataService>()->UpdateDealThemeObject(state);
  OnPropertyChanged<&DealInfoPopupViewModel::ImagePath>();
  OnPropertyChanged<&DealInfoPopupViewModel::SelectedDeal>();
}

std::string DealInfoPopupViewModel::ImagePath() const { return CurrentDealTheme()->ImagePath(); }
std::string DealInfoPopupViewModel::Price() const { return deal_ ? DealService::GetDealLocalizedPrice(*deal_) : ""; }
int DealInfoPopupViewModel::ItemCount() const { return deal_ ? int(deal_->DealProductIds().size()) : 0; }

std::string DealInfoPopupViewModel::Money() const {
  const auto& theme = *CurrentDealTheme();
  std::string all;
  for (const auto& [type, amount, id] : ::Money(theme.Cash, theme.Gem, theme.Ticket))
    all += Format("{0}{1} {2}", all.empty() ? "" : " · ", amount, RewardManager::GetDisplayName(type, id, amount != 1));
  return all;
}

void DealInfoPopupViewModel::Buy(BaseViewModel& popup, const Deal& deal) {
  popup.ShowLoadingIcon();
  const auto close = Weakly(&popup, [&popup] { UIViewController::Instance().CloseView(&popup); });
  IAPService::Purchase({"Deal", *deal.IAPObject(), deal.DealName()}, close, close);
}

void DealInfoPopupViewModel::OnBuyBtnClicked() {
  if (!deal_ || IAPService::IsPurchasing()) return;
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  Service<StatisticsService>()->LogEvent(Funnel::DealBuyClick, DealService::GetLatestDealParams(deal_->DealId));
  Buy(*this, *deal_);
}

// The way back leads here again, and whoever opened this popup hears of its end only then.
void DealInfoPopupViewModel::OnInfoBtnClicked() {
  if (ItemCount() == 0) return;
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  UIViewController::Instance().LoadView<DealDetailPopupView>(
      [themes = themes_, index = index_, deal = target_, onClosed = std::exchange(onClosed_, {})](auto&, auto& detail) {
        detail.Init(themes, index, deal, onClosed);
      });
  UIViewController::Instance().CloseView(this);
}

// The shop begins with them when it opens.
void DealInfoPopupViewModel::OnViewAllDealBtnClicked() {
  onClosed_ = {};
  IStage::LeaveAll();
  UIViewController::Instance().CloseAllView<ProductStoreView>();
  UIViewController::Instance().LoadView<ProductStoreView>(
      [id = CurrentDealTheme()->DealThemeId](auto&, auto& store) { store.TargetDealThemeId = id, store.Init(); });
  UIViewController::Instance().CloseView(this);
}

void DealInfoPopupViewModel::OnCloseBtnClicked() { UIViewController::Instance().CloseView(this); }

void DealInfoPopupViewModel::Close() {
  OnClosed += std::exchange(onClosed_, {});
  BaseViewModel::Close();
}

// The screen

void DealInfoPopupView::FinishInit() {
  DealInfoPopupViewModel& model = ViewModel();
  const auto texts = GlobalNamingText();
  BestItemLabel->SetText(texts->Best() + "\n" + texts->Item());
  LeftBtn->Owner().SetActive(model.HasSeveralThemes());
  RightBtn->Owner().SetActive(model.HasSeveralThemes());
  Follow<&DealInfoPopupViewModel::ImagePath>(Image, [this] { ImageExtensions::Fill(*Image); });
  Follow<&DealInfoPopupViewModel::SelectedDeal>([this] { ShowDeal(); });
  OnTap<&DealInfoPopupView::LeftBtn>([&model] { model.MoveToPreviousDealTheme(); });
  OnTap<&DealInfoPopupView::RightBtn>([&model] { model.MoveToNextDealTheme(); });
  OnTap<&DealInfoPopupView::DealBuyBtn>([&model] { model.OnBuyBtnClicked(); });
  OnTap<&DealInfoPopupView::DealInfoBtn>([&model] { model.OnInfoBtnClicked(); });
  OnTap<&DealInfoPopupView::DealImageBtn>([&model] { model.OnInfoBtnClicked(); });
  OnTap<&DealInfoPopupView::ViewAllDealBtn>([&model] { model.OnViewAllDealBtnClicked(); });
  OnTap<&DealInfoPopupView::CloseBtn>([&model] { model.OnCloseBtnClicked(); });
}

void DealInfoPopupView::ShowDeal() {
  const DealInfoPopupViewModel& model = ViewModel();
  Title->SetText(model.CurrentDealTheme()->Title());
  Money->SetText(model.Money());
  DealBuyBtn->SetLabel(Format("{0} {1}", model.Price(), GlobalNamingText()->Buy()));
  ItemCountLabel->SetText(ToText(model.ItemCount()));
  DealInfoBtn->Owner().SetActive(model.ItemCount() > 0);
  Tag->SetActive(model.ItemCount() > 0);
  ShowTime();
}

void DealInfoPopupView::ShowTime() {
  const auto state = ViewModel().CurrentDealTheme()->DealThemeObject();
  const TimeSpan left = state ? state->EndDate - TimeManager::Instance()->CurrentTime() : TimeSpan();
  RemainTime->SetText(UIViewController::Instance().GetTimeDisplay(left));
}

void DealInfoPopupView::OnGameUpdate() {
  UIView::OnGameUpdate();
  if (ViewModel().IsInitialized()) ShowTime();
}
