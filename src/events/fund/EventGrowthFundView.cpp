#include "events/fund/EventGrowthFundView.h"

#include "base/Needed.h"
#include "contest/ContestView.h"
#include "data/GlobalNamingText.h"
#include "events/FillWithCopies.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static GrowthFundController& Fund() { return Needed(Service<GrowthFundController>().Get()); }

static void RefreshBadge(DynamicButton& button) { button.UpdateBadge(Fund().HasClaimableRewards() ? 1 : 0); }

static void OpenFund(const Ref<DynamicButton>& button) {
  UIViewController::Instance().LoadView<EventGrowthFundView>([button](auto&, auto& fund) {
    fund.OnClosed += [button] { if (button) RefreshBadge(*button); };
  });
}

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
  UserData& player = *Service<UserDataService>()->UserData;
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
    const auto button = std::make_shared<Ref<DynamicButton>>();
    *button = &lobby.AddDynamicButton("GrowthFundIndicatorBtn", "icon-ruler", [button] { OpenFund(*button); });
    RefreshBadge(**button);
  };
  lobby.Follow<&UserData::UserLevel>(*Service<UserDataService>()->UserData, show);
  lobby.Follow<&GrowthFundController::IsEventEnabled>(Fund(), show);
});

namespace { constexpr int MarksInARow = 8, MarksOnATape = 19, Stitches = 45; }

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
  const auto& rows = Fund().Rows();
  const int level = Service<UserDataService>()->UserData->UserLevel();
  const bool isReached = row.Level <= level, isLast = VMIndex + 1 >= int(rows.size()) || rows[std::size_t(VMIndex) + 1].Level > level;
  const bool isHere = isReached && isLast;
  for (const auto& number : {Level, YourLevel}) {
    number->SetText(ToText(row.Level));
    number->Owner().SetActive(isHere == (number == YourLevel));
  }
  Pin->SetActive(isHere);
  FillWithCopies(*Marks, MarksInARow), FillWithCopies(*Thread, Stitches);
  Veil->SetActive(!isReached);
  for (std::size_t i = 0; i < Items.size(); ++i) Items[i]->Setup(row.Rewards.at(i));
}

// The screen

void EventGrowthFundViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  for (const auto& row : Fund().Rows()) rows_.push_back(std::make_shared<GrowthFundRowViewModel>(row));
  std::vector<std::string> skus;
  for (const int tier : {2, 3})
    if (const auto data = Fund().GetTierData(tier)) skus.push_back(data->SKU);
  IAPManager::Instance()->FetchAdditionProduct(skus, Weakly(this, [this](const auto&) {
    OnPropertyChanged<&EventGrowthFundViewModel::Rewards>();
  }));
}

std::string EventGrowthFundViewModel::PriceOf(int tier) const {
  const auto data = Fund().GetTierData(tier);
  return data ? IAPManager::PriceOf(data->SKU) : "";
}

void EventGrowthFundViewModel::OnPuchaseTier(int tier) {
  const auto data = Fund().GetTierData(tier);
  if (!data || Fund().HasTier(tier) || IAPService::IsPurchasing()) return;
  ShowLoadingIcon();
  const auto bought = Weakly(this, [this] {
    CloseLoadingIcon();
    GameManager::Instance()->AddToMessageList(GlobalNamingText()->PurchaseMsg());
    OnPropertyChanged<&EventGrowthFundViewModel::Rewards>();
  });
  IAPService::Purchase(GrowthFundController::OrderOf(*data), bought, Weakly(this, [this] { CloseLoadingIcon(); }));
}

void EventGrowthFundView::FinishInit() {
  OnTap<&EventGrowthFundView::btnBack>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
  OnTap<&EventGrowthFundView::btnInfo>([] { UIViewController::Instance().LoadView<EventGrowthFundHowToPlayUIView>(); });
  OnTap<&EventGrowthFundView::btnTier2>([this] { ViewModel().OnPuchaseTier(2); });
  OnTap<&EventGrowthFundView::btnTier3>([this] { ViewModel().OnPuchaseTier(3); });
  Follow<&EventGrowthFundViewModel::Rewards>(RewardList);
  Follow<&EventGrowthFundViewModel::Rewards>([this] { ShowTiers(); });
  GameManager::Instance()->DelayFrame(2, Weakly(this, [this] { ScrollToPin(); }));
  if (Fund().HasNewTierUnlocked()) UIViewController::Instance().LoadView<EventGrowthFundNewTierView>();
  Fund().RememberLevel();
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
  const int level = Service<::UserDataService>()->UserData->UserLevel();
  const auto reached = std::ranges::count_if(Fund().Rows(), [level](const auto& row) { return row.Level <= level; });
  if (reached > 2) RewardList->SmoothScrollTo(int(reached) - 2, 0.5f, 0, 0);
}

void EventGrowthFundHowToPlayUIView::FinishInit() {
  OnTap<&EventGrowthFundHowToPlayUIView::btnTap>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
}
void EventGrowthFundNewTierView::FinishInit() {
  FillWithCopies(*Marks, MarksOnATape);
  OnTap<&EventGrowthFundNewTierView::btnBack>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
}
