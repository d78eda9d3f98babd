#pragma once
#include <set>

#include "contest/VoteLookView.h"
#include "engine/ui/ProgressBar.h"
#include "startup/Entrance.h"

namespace Tovani::KIV::DB { class Contest; }

// The player as the jury of a contest: five times there are two looks to choose from, and at the end there is a reward.
class VoteSelectionViewModel : public BaseViewModel {
 public:
  using Looks = VoteLookList::Items;

  void Init(std::shared_ptr<Tovani::KIV::DB::Contest> contest) { contest_ = std::move(contest); }
  const std::shared_ptr<Tovani::KIV::DB::Contest>& Contest() const { return contest_; }
  const Looks& LookVMList() const { return looks_; }  // two, or none yet
  int VoteCount() const { return voteCount_; }
  static int MaxVote();

  void ShowLooks(const VoteOptionsReply& offered);
  void Vote(std::size_t pick);
  void OnReloadBtnClicked();  // for another pair
  void OnViewShowed() override;
  void OnViewUpdate() override;
  void Close() override;

 private:
  void Fetch();
  void Take(const VoteOptionsReply& offered);
  bool IsNewPair(const VoteOptionsReply& offered) const;
  void ShowNext();
  void OnImageLoaded();
  void OfferRetry();
  bool IsBusy() const;
  void TakeVerdict(std::size_t pick, const VoteReply& reply);
  void ShowVerdict(std::size_t pick, const VoteReply& reply);
  void FinishSession();
  void GoOn();

  std::shared_ptr<Tovani::KIV::DB::Contest> contest_;
  Looks looks_;
  std::set<int> lastPair_;  // of records
  bool isFinalRound_ = false;
  std::optional<VoteOptionsReply> next_;  // comes while a result is shown
  int questions_ = 0, uselessAnswers_ = 0;
  int imagesToLoad_ = 0, loadImageTime_ = 0;
  bool isShowingResult_ = false;
  int voteCount_ = 0;
};

class VoteSelectionView : public UIView<VoteSelectionViewModel>, public IStage {
 public:
  Ref<::Text> VoteDescription;
  Ref<::ProgressBar> ProgressBar;
  Ref<VoteLookList> Looks;
  Ref<Button> ReloadBtn;
  struct Fields : ViewFields<&VoteSelectionView::VoteDescription, &VoteSelectionView::ProgressBar, &VoteSelectionView::Looks,
                             &VoteSelectionView::ReloadBtn> {};

  void FinishInit() override;
  bool HidesTabs() const override { return false; }
  bool HasBackButton() const override { return true; }
  void GoBack() override;
};
