#include "contest/VoteElementView.h"

#include "contest/SampleContest.h"
#include "contest/VoteSelectionView.h"
#include "data/db/Contest.h"
#include "shell/TimeManager.h"
#include "ui/Sample.h"
#include "ui/TimeLeft.h"
#include "ui/UIViewController.h"

static const Registered<VoteElementView> registered;
static const Sample<VoteElementView> sample([](auto& cell) {
  const auto contest = SampleContest();
  contest->final_round_started = true;
  contest->SubmitEndTime = TimeManager::Instance()->CurrentTime();
  static std::shared_ptr<VoteElementViewModel> shown;
  shown = std::make_shared<VoteElementViewModel>(contest, [](auto& chosen) {
    UIViewController::Instance().LoadView<VoteSelectionView>([&](auto&, auto& session) { session.Init(chosen.Contest); });
  });
  cell.SetItemData(shown.get(), 0);
});

std::string VoteElementViewModel::TimeLeft() const { return ::TimeLeft(Contest->ResultDate()); }

void VoteElementView::ShowItem() {
  const auto& contest = *ViewModel().Contest;
  CustomBinding<Image>::OnValueChanged(*ImageIcon, contest.MoodboardPath(), nullptr);
  CustomBinding<Image>::OnValueChanged(*ContestTypeIcon, std::string(contest.ContestTypeIcon()), nullptr);
  FinalRoundContainer->SetActive(contest.final_round_started);
  Title->SetText(contest.Title.value_or(""));
  Description->SetText(contest.RichVoteDescription());
  Follow<&VoteElementViewModel::TimeLeft>([this](const std::string& left) {
    Timer->SetText(left);
    TimerContainer->SetActive(!left.empty());
  });
  OnTap<&VoteElementView::VoteBtn>([this] { if (ViewModel().OnVoteClicked) ViewModel().OnVoteClicked(ViewModel()); });
}
