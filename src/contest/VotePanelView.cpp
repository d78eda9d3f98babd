#include "contest/VotePanelView.h"

#include "base/Needed.h"
#include "contest/SampleContest.h"
#include "contest/VoteReward.h"
#include "contest/VoteSelectionView.h"
#include "data/db/Contest.h"
#include "player/UserDataService.h"
#include "rewards/TicketLimit.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<VotePanelView> registered;
static const Sample<VotePanelView> sample([](auto& panel) { panel.SetContest(SampleContest()); });

namespace {
constexpr const char* HasVoted = "Finished_Enter_Voting";
}

void VotePanelViewModel::SetContest(std::shared_ptr<Tovani::KIV::DB::Contest> contest) {
  contest_ = std::move(contest);
  OnPropertyChanged<&VotePanelViewModel::Contest>();
}

RewardElementListAdapter::Items VotePanelViewModel::VoteRewardVMList() const {
  RewardElementListAdapter::Items rewards;
  for (const RewardData& reward : WithinLimit(VoteRewards(*contest_), TransactionPlace::Vote))
    rewards.push_back(std::make_shared<RewardElementViewModel>(reward));
  return rewards;
}

bool VotePanelViewModel::Highlight() const { return !Needed(UserDataService()).ContainFirstStat(HasVoted); }

void VotePanelViewModel::OnBtnClicked() {
  UserDataService()->LogFirstStat(HasVoted);
  UIViewController::Instance().LoadView<VoteSelectionView>([this](auto&, auto& session) {
    session.Init(contest_);
    session.OnClosed += Weakly(this, [this] { OnPropertyChanged<&VotePanelViewModel::Highlight>(); });
  });
}

void VotePanelView::SetContest(std::shared_ptr<Tovani::KIV::DB::Contest> contest) {
  contest_ = std::move(contest);
  Owner().SetActive(contest_ != nullptr);
  if (ViewModelBase()) ViewModel().SetContest(contest_);
}

void VotePanelView::FinishInit() {
  Follow<&VotePanelViewModel::Contest>([this] { if (contest_) ShowContest(); });
  RegisterBind(Player().Bind<&UserData::Ticket>(
      this, [this] { if (contest_) VoteRewards->ShowItems(ViewModel().VoteRewardVMList()); }));  // there may be no room for more
  Follow<&VotePanelViewModel::Highlight>([this](bool isOn) {
    UIEffectManager::Instance()->ShowHighlight(VoteBtn->Owner().UiRect(), isOn);
  });
  OnTap<&VotePanelView::VoteBtn>([this] { ViewModel().OnBtnClicked(); });
}

void VotePanelView::ShowContest() {
  Title->SetText(contest_->Title.value_or(""));
  Description->SetText(contest_->RichShowDescription());
  FinalLabel->SetActive(contest_->final_round_started);
  CustomBinding<Image>::OnValueChanged(*TypeIcon, std::string(contest_->ContestTypeIcon()), nullptr);
  CustomBinding<Image>::OnValueChanged(*MoodImage, contest_->MoodboardPath(), nullptr);
  VoteRewards->ShowItems(ViewModel().VoteRewardVMList());
}
