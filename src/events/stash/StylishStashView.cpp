#include "events/stash/StylishStashView.h"

#include "base/Needed.h"
#include "contest/ContestView.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Product.h"
#include "events/BuyFromEvent.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shop/IAPManager.h"
#include "ui/Sample.h"
#include "ui/TimeLeft.h"
#include "ui/UIViewController.h"

static StylishStashService& Stash() { return Needed(Service<StylishStashService>().Get()); }

static const Registered<StylishStashView> registered;
static const Sample<StylishStashView> sample([](auto&) {
  Service<StylishStashService>() = std::make_shared<StylishStashService>();
  const StylishStash box{1, 1, 168, 925, 100, 500, "sewing_box_empty", "sewing_box_half", "sewing_box_full", "stash_0.99", 0.99f};
  Stash().Setup({{box}, {}});
  Player().SetStashGem(380);
});
static const LobbyButtons buttons([](ContestView& lobby) {
  if (!Service<StylishStashService>().Get()) return;
  GameManager::Instance()->AddOnGameTick(&lobby, [] {  // one whose time is over makes room for the next, unless she looks into it
    if (!UIViewController::Instance().GetView<StylishStashView>()) Stash().CheckAndUpdateStylishStash();
  });
  const auto show = [&lobby] {
    if (!Stash().IsThere()) return;
    const auto open = [] { UIViewController::Instance().LoadView<StylishStashView>(); };
    const TimeSpan left = Stash().GetRemainingTime();
    lobby.AddDynamicButton("stash01", "icon-spool", open, left).SetTime(left);  // it may be there already, for the last box
    Service<UserDataService>()->LogFirstStat("stylish_stash_unlock");
  };
  lobby.Follow<&UserData::UserLevel>(Player(), show);
  lobby.Follow<&StylishStashService::IsThere>(Stash(), show);
});

namespace { constexpr float FillSeconds = 1.5f, SwingSeconds = 0.5f, SwingDegrees = 8; }

void StylishStashViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  Stash().CheckAndUpdateStylishStash();
  Service<StatisticsService>()->LogEvent("stylish_stash_panel");
  const StylishStash* stash = Stash().GetCurrentStylishStash();
  if (!stash) return;
  const auto show = [this, sku = stash->EventSku] {
    price_ = IAPManager::PriceOf(sku);
    OnPropertyChanged<&StylishStashViewModel::Price>();
  };
  show();
  IAPManager::Instance()->FetchAdditionProduct(stash->EventSku, Weakly(this, [show](const auto&) { show(); }));
}

int StylishStashViewModel::CurrentGem() const { return Player().StashGem(); }

std::string StylishStashViewModel::Title() const {
  return GlobalNamingText()->Read(Format("StylishStashTitle{0}", Stash().GetCurrentStylishStash()->Id));
}

std::string StylishStashViewModel::BagImageName() const {
  const StylishStash& stash = *Stash().GetCurrentStylishStash();
  const std::string& bag = Stash().IsFull()   ? stash.StashFullImageName
                           : Stash().CanBuy() ? stash.StashHalfImageName
                                              : stash.StashEmptyImageName;
  return Format("Images/2x/Events/{0}.etc2.pvr", bag);
}

std::shared_ptr<Tovani::KIV::DB::Product> StylishStashViewModel::Gift() const {
  const auto catalogue = Service<AppDataService>().Get();
  if (!catalogue || !Stash().HasFirstReward()) return nullptr;
  return catalogue->GetProdcutByProdcutId(Stash().GetCurrentStylishStash()->GiftProductId);
}

void StylishStashViewModel::OnBuyBtnClicked() {
  const StylishStash& stash = *Stash().GetCurrentStylishStash();
  if (!Stash().CanBuy())
    return GameManager::Instance()->AddToMessageList(Format(GlobalNamingText()->StylishStashNotEnoughStashGem(), stash.MinGem));
  Order order = Stash().OrderOfGems();
  order.Title = Title();
  BuyFromEvent(*this, order, Weakly(this, [this] { UIViewController::Instance().CloseView(this); }), GameManager::DebugMode);
}

void StylishStashView::FinishInit() {
  OnTap<&StylishStashView::CloseBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
  const StylishStash* stash = Stash().GetCurrentStylishStash();
  if (!stash) return;
  OnTap<&StylishStashView::BuyBtn>([this] { ViewModel().OnBuyBtnClicked(); });
  OnTap<&StylishStashView::InfoBtn>([this] { InfoPanel->SetActive(true); });
  OnTap<&StylishStashView::InfoPanelCloseBtn>([this] { InfoPanel->SetActive(false); });
  OnTap<&StylishStashView::ItemInfoBtn>([this] { ItemPanel->SetActive(true); });
  OnTap<&StylishStashView::ItemPanelCloseBtn>([this] { ItemPanel->SetActive(false); });
  Follow<&StylishStashViewModel::BagImageName>(BagImage);
  Follow<&StylishStashViewModel::Price>([this](const std::string& price) { BuyBtn->SetLabel(price + " " + GlobalNamingText()->Buy()); });
  OnTap<&StylishStashView::CheatAddButton>([this, stash] {
    Stash().AddStashGem(Stash().GetGemEarnedPerAction(StylishStashService::StylishStashActionEnum::None));
    ShowStash(*stash), ShowProgressBarAmount(*stash);
  });
  CheatAddButton->Owner().SetActive(GameManager::CheatMode);
  ShowStash(*stash);
  const auto gift = ViewModel().Gift();
  ItemInfoBtn->Owner().SetActive(gift != nullptr);
  if (gift) ShowGift(*gift);
  ShowProgressBarAmount(*stash);
  OnGameUpdate();
}

void StylishStashView::ShowStash(const StylishStash& stash) {
  const std::string title = ViewModel().Title();
  MainTitle->SetText(title);
  DescriptionText->SetText(Format(GlobalNamingText()->StylishStashDescription(), stash.MinGem, title));
  InfoPanelFirstPurchaseTxt->SetText(Format(GlobalNamingText()->StylishStashInfoFIrstPurchase(), title));
  QualifiedGem->SetText(ToText(stash.MinGem));
  MaxGem->SetText(ToText(stash.MaxGem));
  QualifiedGemGroup->AnchorMin.x = QualifiedGemGroup->AnchorMax.x = float(stash.MinGem) / float(stash.MaxGem);
  TickImage->SetActive(Stash().CanBuy());
  BuyBtn->SetStyle(Stash().CanBuy() ? "money" : "disabled");
}

void StylishStashView::ShowGift(const Tovani::KIV::DB::Product& gift) {
  for (const auto& image : {ItemImage, ItemPanelItemImage}) CustomBinding<Image>::OnValueChanged(*image, gift.Thumbnail(), {});
  ItemTitle->SetText(gift.LocaleName());
  ItemDescriptionText->SetText(Format(GlobalNamingText()->StylishStashItemDescription(), ViewModel().Title()));
}

// The bar runs full and takes its number along, then the gift swings once.
void StylishStashView::ShowProgressBarAmount(const StylishStash& stash) {
  const int gems = ViewModel().CurrentGem();
  const auto fill = [this, gems, most = stash.MaxGem](float part) {
    const float share = part * float(gems) / float(most);
    ProgressBar->SetProgress(100 * share);
    auto& number = CurrentGem->Owner().UiRect();
    number.AnchorMin.x = number.AnchorMax.x = share;
    CurrentGem->SetText(ToText(int(part * float(gems))));
  };
  const auto swing = [this](float t) { ItemInfoBtn->Owner().SetLocalAngles({0, 0, SwingDegrees * Punch(t, 10, 0.5f)}); };
  Tween::Sequence(this).Append(Tween::Run(this, FillSeconds, fill).SetEase(Ease::OutQuad)).Append(Tween::Run(this, SwingSeconds, swing));
}

void StylishStashView::OnGameUpdate() {
  UIView::OnGameUpdate();
  const std::string left = TimeLeft(Stash().Ends());
  RemainingTimer->SetText(left.empty() ? GlobalNamingText()->ExpiringSoon() : left);
}
