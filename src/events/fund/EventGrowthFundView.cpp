#include "events/fund/EventGrowthFundView.h"

#include "base/Needed.h"
#include "contest/ContestView.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/CanvasGroup.h"
#include "events/BuyFromEvent.h"
#include "events/FillWithCopies.h"
#include "events/ladder/LadderMessages.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPManager.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static GrowthFundController& Fund() { return Needed(Service<GrowthFundController>().Get()); }

static const Registered<GrowthFundRewardItem> registeredItem;
static const Registered<GrowthFundRowView> registeredRow;
static const Registered<GrowthFundRowListAdapter> registeredList;
static const Registered<EventGrowthFundView> registered;
static const Registered<EventGrowthFundHowToPlayUIView> registeredInfo;
static const Registered<EventGrowthFundNewTierView> registeredNewTier;
static const Sample<EventGrowthFundHowToPlayUIView> sampleInfo([](auto&) {});
static const Sample<EventGrowthFundNewTierView> sampleNewTier([](auto&) {});
static void PutSampleFund(int level) {  // with silver
  GrowthFundTables tables{{{1, true, 0, ""}, {2, false, 4.99f, "fund_4.99"}, {3, false, 9.99f, "fund_9.99"}}, {}};
  for (const int level : {2, 4, 6, 9, 12, 15, 20})
    for (int tier = 1; tier <= GrowthFundController::Tracks; ++tier)
      tables.GrowthFundRewards.push_back({tier, level, 100 * level * tier, (level + tier) % 2 ? RewardType::Coin : RewardType::Gem});
  Service<GrowthFundController>() = std::make_shared<GrowthFundController>();
  UserData& player = Player();
  player.SetUserLevel(level), player.SetEventGrowthFundTier(3);
  player.EventGrowthFundClaimedRewards = {0, 0, 3, 0, 1, 0, 1};
  Fund().Initialize(tables);
}
static const Sample<EventGrowthFundView> sample([](auto&) { PutSampleFund(12); });
static const Sample<EventGrowthFundView> sampleFirst("level 1", [](auto&) { PutSampleFund(1); });
static const Sample<EventGrowthFundView> sampleLast("last level", [](auto&) { PutSampleFund(20); });
static const LobbyButtons buttons([](ContestView& lobby) {
  if (!Service<GrowthFundController>().Get()) return;
  const auto show = [&lobby] {
    if (!Fund().IsEventEnabled()) return;
    const auto open = [] { UIViewController::Instance().LoadView<EventGrowthFundView>(); };
    lobby.AddDynamicButton("GrowthFundIndicatorBtn", "icon-ruler", open).ShowBadgeWhile([] { return Fund().HasClaimableRewards(); });
  };
  lobby.Follow<&UserData::UserLevel>(Player(), show);
  lobby.Follow<&GrowthFundController::IsEventEnabled>(Fund(), show);
});

namespace {

constexpr int MarksInARow = 8, MarksOnATape = 19, Stitches = 45;
constexpr float SecondsOfPin = 0.25f, SecondsWithoutPin = 0.75f;
constexpr float AlphaAhead = 0.28f;  // of levels that she hasn't reached

}  // namespace

// One reward

void GrowthFundRewardItem::Setup(const GrowthFundRewardData& reward) {
  reward_ = reward;
  RewardManager::SetRewardImage(reward.Reward(), icon, AmountText);
  ClaimBtn->RemoveAllListeners(), LockedBtn->RemoveAllListeners();
  ClaimBtn->Clicked.Connect(this, [this] { Fund().ClaimReward(reward_), ShowState(); });
  LockedBtn->Clicked.Connect(this, [this] { SayWhatUnlocks(); });
  ShowState();
}

void GrowthFundRewardItem::ShowState() {
  const RewardState state = Fund().StateOf(reward_);
  LockedBtn->Owner().SetActive(state == RewardState::Locked);
  ClaimBtn->Owner().SetActive(state == RewardState::Claim);
  ClaimedTick->SetActive(state == RewardState::Claimed);
}

void GrowthFundRewardItem::SayWhatUnlocks() const {
  const auto texts = GlobalNamingText::InUse();
  const bool hasTier = Fund().HasTier(reward_.TierLevel);
  GameManager::Instance()->AddToMessageList(hasTier                  ? texts->GrowthFundPlayMoreLevels()
                                            : reward_.TierLevel == 3 ? texts->GrowthFundBuyGoldToUnlock()
                                                                     : texts->GrowthFundBuySilverToUnlock());
}

void GrowthFundRowView::ShowItem() {
  const GrowthFundController::Row& row = ViewModel().Row;
  const bool isHere = VMIndex == Fund().PinnedRow();
  for (const auto& number : {Level, YourLevel}) {
    number->SetText(ToText(row.Level));
    number->Owner().SetActive(isHere == (number == YourLevel));
  }
  Pin->SetActive(isHere);
  Head->SetLocalScale({1, 1, 1});
  FillWithCopies(*Marks, MarksInARow), FillWithCopies(*Thread, Stitches);
  Get<CanvasGroup>()->Alpha = VMIndex > Fund().PinnedRow() ? AlphaAhead : 1;
  for (std::size_t i = 0; i < Items.size(); ++i) Items[i]->Setup(row.Rewards.at(i));
}

void GrowthFundRowView::MovePin(bool isIn) {
  Tween::Run(this, SecondsOfPin, [this, isIn](float part) {
    const float size = isIn ? part : 1 - part;
    Head->SetLocalScale({size, size, 1});
  });
}

// The screen

void EventGrowthFundViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  for (const auto& row : Fund().Rows()) rows_.push_back(std::make_shared<GrowthFundRowViewModel>(row));
  RegisterBind(Player().Bind<&UserData::EventGrowthFundTier>(this, [this] { OnPropertyChanged<&EventGrowthFundViewModel::Rewards>(); }));
}

std::string EventGrowthFundViewModel::PriceOf(int tier) const {
  const auto data = Fund().GetTierData(tier);
  return data ? IAPManager::PriceOf(data->SKU) : "";
}

void EventGrowthFundViewModel::OnPuchaseTier(int tier) {
  const auto data = Fund().GetTierData(tier);
  if (!data || Fund().HasTier(tier)) return;
  BuyFromEvent(*this, GrowthFundController::OrderOf(*data),
               [] { UIViewController::Instance().LoadView<EndlessTreasurePurchaseDoneView>(); });
}

void EventGrowthFundView::FinishInit() {
  OnTap<&EventGrowthFundView::btnBack>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
  OnTap<&EventGrowthFundView::btnInfo>([] { UIViewController::Instance().LoadView<EventGrowthFundHowToPlayUIView>(); });
  OnTap<&EventGrowthFundView::btnTier2>([this] { ViewModel().OnPuchaseTier(2); });
  OnTap<&EventGrowthFundView::btnTier3>([this] { ViewModel().OnPuchaseTier(3); });
  Follow<&EventGrowthFundViewModel::Rewards>(RewardList);
  Follow<&EventGrowthFundViewModel::Rewards>([this] { ShowTiers(); });
  FetchPrices();
  GameManager::Instance()->DelayFrame(2, Weakly(this, [this] { ScrollToPin(); }));
  if (Fund().HasNewTierUnlocked()) AnnounceLevel();
}

// They arrive while the list is on its way to the pin, and leave it alone.
void EventGrowthFundView::FetchPrices() {
  std::vector<std::string> skus;
  for (const int tier : {2, 3})
    if (const auto data = Fund().GetTierData(tier)) skus.push_back(data->SKU);
  IAPManager::Instance()->FetchAdditionProduct(skus, Weakly(this, [this](const auto&) { ShowTiers(); }));
}

// Once she has read it, the pin is pulled out and stuck in further down.
void EventGrowthFundView::AnnounceLevel() {
  const auto stickIn = [this] {
    Fund().RememberLevel();
    ViewModel().OnPropertyChanged<&EventGrowthFundViewModel::Rewards>();
    ScrollToPin();
    MovePin(true);
  };
  const std::function<void()> pullOut = Weakly(this, [this, stickIn] { MovePin(false), After(this, SecondsWithoutPin, stickIn); });
  UIViewController::Instance().LoadView<EventGrowthFundNewTierView>([pullOut](auto&, auto& popup) { popup.OnClosed += pullOut; });
}

void EventGrowthFundView::MovePin(bool isIn) {
  for (const auto& row : RewardList->Owner().GetAllInChildren<GrowthFundRowView>())
    if (row->Pin->ActiveSelf()) row->MovePin(isIn);
}

void EventGrowthFundView::ShowTiers() {
  const auto show = [this](int tier, const Ref<Button>& button, const Ref<Object>& tick) {
    const std::string price = ViewModel().PriceOf(tier);
    button->SetLabel(price);
    button->Owner().SetActive(!Fund().HasTier(tier) && !price.empty());
    tick->SetActive(Fund().HasTier(tier));
  };
  show(2, btnTier2, Tier2Tick), show(3, btnTier3, Tier3Tick);
}

void EventGrowthFundView::ScrollToPin() {
  constexpr int RowsAbove = 1;
  if (Fund().PinnedRow() > RowsAbove) RewardList->SmoothScrollTo(Fund().PinnedRow() - RowsAbove, 0.5f, 0, 0);
}

void EventGrowthFundHowToPlayUIView::FinishInit() {
  OnTap<&EventGrowthFundHowToPlayUIView::btnTap>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
}
void EventGrowthFundNewTierView::FinishInit() {
  FillWithCopies(*Marks, MarksOnATape);
  OnTap<&EventGrowthFundNewTierView::btnBack>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
}
