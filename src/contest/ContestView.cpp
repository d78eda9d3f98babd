#include "contest/ContestView.h"

#include "challenges/BattleInfoPanelView.h"
#include "data/GlobalNamingText.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "startup/Entrance.h"
#include "ui/FadeMark.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

static const Registered<ContestView> registered;
static const Entrance<MainToggleTag::EnterChallengeToggle> entrance([] { UIViewController::Instance().LoadView<ContestView>(); });

namespace {

constexpr float ScrollSeconds = 0.7f;

void SayWhenVotingOpens() {
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    popup.Init(texts->LockAlertTitle(), Format(texts->ChallengeCountLockAlertMsg(), ContestViewModel::ChallengesToVote()),
               std::string(MainUIAtlas::LockWhite), PopupButtonInfo{texts->Okay()}, {});
  });
}

}  // namespace

void ContestView::FinishInit() {
  Follow<&ContestViewModel::CareerVMList>(CareerElementListAdapter);
  Follow<&ContestViewModel::CareerIndicatorVMList>(CareerIndicatorElementListAdapter);
  Follow<&ContestViewModel::ChallengeVMList>(ContestListView);
  Follow<&ContestViewModel::TargetCareerIndicatorId>([this] { ShowTargetStage(); });
  CareerElementListAdapter->InitAdapter([this] { ShowTargetStage(); });  // when the tab is seen for the first time
  OnTap<&ContestView::FashionBattleBtn>(
      [] { UIViewController::Instance().LoadView<BattleInfoPanelView>([](auto&, auto& panel) { panel.Init(); }); });
  ConnectTab(*CareerToggle, ContestMainTab::CareerTab);
  ConnectTab(*ChallengeToggle, ContestMainTab::ChallengeTab);
  ConnectTab(*VoteToggle, ContestMainTab::VoteTab);
  VoteToggle->Owner().SetActive(!GameManager::Instance()->DisableOnlineChallenge);
  LobbyButtons::AddTo(*this);
  Follow<&ContestViewModel::VoteContest>([this](const auto& contest) { VotePanelView->SetContest(contest); });
  Follow<&ContestViewModel::IsVoteLocked>([this](bool isLocked) { VoteToggleLock->SetLock(isLocked, SayWhenVotingOpens); });
}

void ContestView::ShowTargetStage() {
  const int stage = ViewModel().TargetCareerIndicatorId();
  CareerElementListAdapter->SmoothScrollTo(stage, ScrollSeconds, 0, 0);
  if (!CareerIndicatorElementListAdapter->IsItemVisible(stage)) CareerIndicatorElementListAdapter->SmoothScrollTo(stage, ScrollSeconds);
}

DynamicButton& ContestView::AddDynamicButton(const std::string& uid, const std::string& icon, std::function<void()> onClick, TimeSpan time,
                                             bool isMask) {
  Ref<DynamicButton>& button = dynamicButtons_[uid];
  if (button) return *button;
  Object& made = Templates::Find("DynamicButton")->CopyTo(*DynamicButtonParent);
  made.SetName(uid);
  made.SetActive(true);
  button = made.Get<DynamicButton>();
  button->Init(uid, icon, std::move(onClick), time, isMask);
  if (icon.starts_with("icon-")) button->SetTint(icon);
  OrderDynamicButtons();
  return *button;
}

void ContestView::OrderDynamicButtons() {
  std::vector<Ref<DynamicButton>> buttons;
  for (const auto& [uid, button] : dynamicButtons_) buttons.push_back(button);
  std::ranges::stable_sort(buttons, std::greater(), [](const auto& button) { return button->Time; });
  for (const auto& button : buttons) button->Owner().MoveToFirst();
  DynamicButtonParent->SetActive(!buttons.empty());
  const auto position = [this] { return DynamicButtonScrollRect->HorizontalNormalizedPosition(); };
  const auto scrollTo = [this](float x) { DynamicButtonScrollRect->SetHorizontalNormalizedPosition(x); };
  GameManager::Instance()->DelayFrame(1, Weakly(this, [=, this] {
    Tween::To(this, position, scrollTo, 0.f, 0.3f).SetEase(Ease::InOutQuad);
  }));
}

bool ContestView::RemoveDynamicButtons(const std::function<bool(const DynamicButton& button)>& isOne) {
  const auto removed = std::erase_if(dynamicButtons_, [&](const auto& entry) {
    if (!isOne(*entry.second)) return false;
    entry.second->Owner().Destroy();
    return true;
  });
  if (removed) OrderDynamicButtons();
  return removed > 0;
}

void ContestView::RemoveDynamicButton(std::string_view uid) {
  if (!RemoveDynamicButtons([uid](const auto& button) { return button.UID.find(uid) != std::string::npos; }))
    LogWarning(Format("{0} removed", uid));
}

void ContestView::OnGameUpdate() {
  UIView::OnGameUpdate();
  RemoveDynamicButtons(&DynamicButton::IsOver);
}

void ContestView::ConnectTab(Toggle& toggle, ContestMainTab tab) {
  toggle.Changed.Connect(this, [this, &toggle, tab](bool isOn) {
    FadeMark(toggle);
    if (!isOn) return;
    SoundManager::Instance()->Play(SoundTag::PageButton, true);
    ViewModel().OnTabChanged(tab);
    if (tab == ContestMainTab::ChallengeTab) VideoGiftView->ViewModel().Refresh();
  });
}
