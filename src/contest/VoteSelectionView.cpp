#include "contest/VoteSelectionView.h"

#include "base/Needed.h"
#include "base/Parse.h"
#include "contest/ContestScore.h"
#include "contest/ContestService.h"
#include "contest/SampleContest.h"
#include "contest/VoteReward.h"
#include "core/extensions/Random.h"
#include "data/AppDataService.h"
#include "data/GeneralConfigTag.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/db/Contest.h"
#include "data/db/GeneralConfig.h"
#include "player/UserDataService.h"
#include "player/screens/NetworkErrorPopup.h"
#include "rewards/PayOut.h"
#include "shell/EventController.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/After.h"
#include "ui/LoadingView.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<VoteSelectionView> registered;
static const Sample<VoteSelectionView> sample([](auto& view) {
  view.ViewModel().Init(SampleContest());
  view.ViewModel().ShowLooks({VoteRecord{.image_path = "Images/Contest/13601.jpg", .userName = "Odalys"},
                              VoteRecord{.image_path = "Images/Contest/13602.jpg", .userName = "Wren"}});
  view.ViewModel().LookVMList()[0]->ShowResult("Score 91%", true);
  view.ViewModel().LookVMList()[1]->ShowResult("Score 78%", false);
});

namespace {

constexpr int VotesInSession = 5, MostUselessAnswers = 5;
constexpr int LoadImageTimeout = 15;
constexpr float ResultSeconds = 3;

bool HasPhoto(const std::optional<VoteRecord>& look) { return look && !look->image_path.empty() && look->image_path != "null"; }

// A place in the final round, a score before it: the lower the ratio, the higher.
struct Standing {
  int rank, score;
};
Standing StandingOf(const VoteReply::Look& look, int lowestScore) {
  const int ratio = std::clamp(ParseInt(look.ratio).value_or(0), 0, 100);
  return {ParseInt(look.rank).value_or(0), lowestScore + (100 - ratio) * (100 - lowestScore) / 100};
}

// Two perfect looks would leave the player without an answer.
void TellApart(Standing& one, Standing& other) {
  if (one.score < 100 || other.score < 100) return;
  while (one.score == other.score) one.score = Random::Range(85, 100), other.score = Random::Range(85, 100);
}

std::string TextOf(const Standing& standing, bool isFinalRound) {
  const auto texts = GlobalNamingText::InUse();
  return isFinalRound ? Format("{0} # {1}", texts->Rank(), standing.rank) : Format("{0} {1}%", texts->Score(), standing.score);
}

}  // namespace

int VoteSelectionViewModel::MaxVote() {
  const auto setting = Service<AppDataService>()->GetGeneralConfig(GeneralConfigTag::VoteRoundForReward);
  return std::max(1, ParseInt(Needed(setting).Value.value_or("")).value_or(0));
}

// The pair

void VoteSelectionViewModel::OnViewShowed() {
  if (looks_.empty()) OnReloadBtnClicked();
}

void VoteSelectionViewModel::OnReloadBtnClicked() {
  if (IsBusy()) return;
  Fetch();
  ShowLoadingIcon();
}

// Once the player has asked again, earlier answers don't count.
void VoteSelectionViewModel::Fetch() {
  const auto take = [this, question = ++questions_](const VoteOptionsReply& offered) {
    if (question == questions_) Take(offered);
  };
  Service<ContestService>()->GetVoteOptions(Needed(contest_).ContestId, Weakly(this, take), Weakly(this, [take] { take({}); }));
}

void VoteSelectionViewModel::Take(const VoteOptionsReply& offered) {
  const bool isHopeless = voteCount_ == 0 && (!offered.vote1 || !offered.vote2);
  if (IsNewPair(offered)) next_ = offered, uselessAnswers_ = 0;
  else uselessAnswers_ = isHopeless ? MostUselessAnswers : uselessAnswers_ + 1;
  if (!isShowingResult_) ShowNext();
}

bool VoteSelectionViewModel::IsNewPair(const VoteOptionsReply& offered) const {
  if (!HasPhoto(offered.vote1) || !HasPhoto(offered.vote2)) return false;
  return std::set{offered.vote1->recordId, offered.vote2->recordId} != lastPair_;
}

void VoteSelectionViewModel::ShowNext() {
  if (next_) return ShowLooks(*std::exchange(next_, std::nullopt));
  if (uselessAnswers_ < MostUselessAnswers) return Fetch();
  uselessAnswers_ = 0;
  OfferRetry();
}

void VoteSelectionViewModel::ShowLooks(const VoteOptionsReply& offered) {
  isFinalRound_ = offered.final_round_started;
  looks_.clear();
  for (VoteRecord look : {*offered.vote1, *offered.vote2}) {
    if (contest_->ContestId == 8) look.image_path = ReplaceAll(look.image_path, ".png", ".jpg");  // its photos were moved
    const auto vote = [this, pick = looks_.size()] { Vote(pick); };
    looks_.push_back(std::make_shared<VoteLookViewModel>(look, Weakly(this, vote), Weakly(this, [this] { OnImageLoaded(); })));
  }
  lastPair_ = {offered.vote1->recordId, offered.vote2->recordId};
  imagesToLoad_ = int(looks_.size());
  loadImageTime_ = 0;
  OnPropertyChanged<&VoteSelectionViewModel::LookVMList>();
}

void VoteSelectionViewModel::OnImageLoaded() {
  if (imagesToLoad_ > 0 && --imagesToLoad_ == 0) CloseLoadingIcon();
}

void VoteSelectionViewModel::OnViewUpdate() {
  BaseViewModel::OnViewUpdate();
  if (imagesToLoad_ > 0 && ++loadImageTime_ > LoadImageTimeout) OfferRetry();
}

void VoteSelectionViewModel::OfferRetry() {
  imagesToLoad_ = 0;
  CloseLoadingIcon();
  const auto leave = [this] { UIViewController::Instance().CloseView(this, true); };
  NetworkErrorPopup::Show(Weakly(this, [this] { OnReloadBtnClicked(); }), Weakly(this, leave));
}

// The vote

// The player may dismiss the overlay when no answer comes, and try again.
bool VoteSelectionViewModel::IsBusy() const { return isShowingResult_ || UIViewController::Instance().GetView<LoadingView>(); }

void VoteSelectionViewModel::Vote(std::size_t pick) {
  if (IsBusy()) return;
  ShowLoadingIcon();
  const auto answered = [this, pick](const VoteReply& reply) { TakeVerdict(pick, reply); };
  Service<ContestService>()->ActionVote(contest_->ContestId, looks_[pick]->Look.recordId, looks_[1 - pick]->Look.recordId,
                                        Weakly(this, answered));
}

void VoteSelectionViewModel::TakeVerdict(std::size_t pick, const VoteReply& reply) {
  if (looks_.empty() || std::exchange(isShowingResult_, true)) return;  // the vote was sent twice
  CloseLoadingIcon();
  ShowVerdict(pick, reply);
  ++voteCount_;
  OnPropertyChanged<&VoteSelectionViewModel::VoteCount>();
  if (voteCount_ == VotesInSession) FinishSession();
  else Fetch();
  After(this, ResultSeconds, [this] { GoOn(); });
}

void VoteSelectionViewModel::ShowVerdict(std::size_t pick, const VoteReply& reply) {
  const bool isPickFirst = ParseInt(reply.winner.record_id) == looks_[pick]->Look.recordId;
  const int lowestScore = PercentOf(contest_->ParticipantPrizeScore);
  Standing mine = StandingOf(reply.winner, lowestScore), other = StandingOf(reply.loser, lowestScore);
  if (!isPickFirst) std::swap(mine, other);
  TellApart(mine, other);
  const bool isUnreadable = reply.winner.record_id.empty();
  looks_[pick]->ShowResult(isUnreadable ? "" : TextOf(mine, isFinalRound_), true);
  looks_[1 - pick]->ShowResult(isUnreadable ? "" : TextOf(other, isFinalRound_), false);
  const bool isRight = isPickFirst && (isFinalRound_ ? mine.rank <= other.rank : mine.score >= other.score);
  SoundManager::Instance()->Play(isRight ? SoundTag::VoteCorrect : SoundTag::VoteInCorrect, true);
}

void VoteSelectionViewModel::GoOn() {
  isShowingResult_ = false;
  if (voteCount_ == VotesInSession) return void(UIViewController::Instance().CloseView(this, true));
  looks_.clear();
  OnPropertyChanged<&VoteSelectionViewModel::LookVMList>();
  ShowLoadingIcon();
  ShowNext();
}

// The reward is the player's from here on, and is shown when the screen has closed.
void VoteSelectionViewModel::FinishSession() {
  ::UserDataService& player = *UserDataService();
  player.LogFirstStat(std::string(PopupTag::PopupVoted));
  const auto entry = contest_->ContestEntityInfo();
  ++entry->SelfVoteCount;
  player.UpdateContestEntityInfo(entry);
  player.AddVoteCount();
  Owe(TransactionPlace::Vote, VoteRewards(*contest_));
  EventController::Instance().VoteContest(contest_);
}

void VoteSelectionViewModel::Close() {
  BaseViewModel::Close();
  if (std::exchange(voteCount_, 0) == VotesInSession) PayOutWhatIsOwed(TransactionPlace::Vote);
}

void VoteSelectionView::FinishInit() {
  VoteSelectionViewModel& model = ViewModel();
  VoteDescription->SetText(Needed(model.Contest()).RichVoteDescription());
  Follow<&VoteSelectionViewModel::LookVMList>(Looks);
  Follow<&VoteSelectionViewModel::VoteCount>([this](int count) {
    const float percent = 100 * float(count) / float(VoteSelectionViewModel::MaxVote());
    Tween::To(this, [this] { return ProgressBar->Progress(); }, [this](float shown) { ProgressBar->SetProgress(shown); }, percent, 1);
  });
  OnTap<&VoteSelectionView::ReloadBtn>([&model] { model.OnReloadBtnClicked(); });
}

void VoteSelectionView::GoBack() { UIViewController::Instance().CloseView(&ViewModel(), true); }
