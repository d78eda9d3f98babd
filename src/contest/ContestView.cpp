#include "contest/ContestView.h"

#include "challenges/BattleInfoPanelView.h"
#include "data/GlobalNamingText.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "startup/Entrance.h"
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
  Follow<&ContestViewModel::TargetCareerIndicatorId>([this](int index) {
    if (CareerElementListAdapter->ItemsCount() > index) CareerElementListAdapter->SmoothScrollTo(index, ScrollSeconds, 0, 0);
  });
  OnTap<&ContestView::FashionBattleBtn>(
      [] { UIViewController::Instance().LoadView<BattleInfoPanelView>([](auto&, auto& panel) { panel.Init(); }); });
  ConnectTab(*CareerToggle, ContestMainTab::CareerTab);
  ConnectTab(*ChallengeToggle, ContestMainTab::ChallengeTab);
  ConnectTab(*VoteToggle, ContestMainTab::VoteTab);
  VoteToggle->Owner().SetActive(!GameManager::Instance()->DisableOnlineChallenge);
  Follow<&ContestViewModel::VoteContest>([this](const auto& contest) { VotePanelView->SetContest(contest); });
  Follow<&ContestViewModel::IsVoteLocked>([this](bool isLocked) { VoteToggleLock->SetLock(isLocked, SayWhenVotingOpens); });
}

void ContestView::ConnectTab(Toggle& toggle, ContestMainTab tab) {
  toggle.Changed.Connect(this, [this, tab](bool isOn) {
    if (!isOn) return;
    SoundManager::Instance()->Play(SoundTag::PageButton, true);
    ViewModel().OnTabChanged(tab);
    VideoGiftView->Owner().SetActive(tab != ContestMainTab::VoteTab);
    if (tab == ContestMainTab::ChallengeTab) VideoGiftView->ViewModel().Refresh();
  });
}
