#pragma once
#include "contest/ContestResultElementView.h"
#include "dressup/DressupElementView.h"
#include "engine/ui/Toggle.h"
#include "inbox/InBoxObject.h"
#include "startup/Entrance.h"
#include "ui/widgets/StarController.h"

// What became of one look: of an entry to a contest, or for a stage of the career.
struct ChallengeResult {
  std::string Title, ImagePath;  // of the photo
  int ScorePercent = 0;
  int Rank = 0;
  std::string Message, Sound;  // how good that is
  ContestResultElementList::Items Prizes;
  std::vector<int> WearIdList;
  bool IsRewarded = false;
  std::function<void()> Collect;  // pays what is due, once
  std::string PlacePath;          // of the picture of where it was

  std::vector<std::shared_ptr<DressupElementViewModel>> WornTiles() const;  // to look at, not to wear
};

// Reached by the inbox. What the player has won is collected by itself when all of it has been shown.
class ContestResultViewModel : public BaseViewModel {
 public:
  void Init(ChallengeResult result) { result_ = std::move(result); }
  void Init(const std::shared_ptr<InBoxObject>& message);  // that tells of it
  const ChallengeResult& Result() const { return result_; }
  bool CanPlayAnimation() const;
  std::vector<std::shared_ptr<DressupElementViewModel>> ProductVMList() const { return result_.WornTiles(); }
  void OnCollectBtnClicked();
  void Close() override;

 private:
  ChallengeResult result_;
};

class ContestResultView : public UIView<ContestResultViewModel>, public IStage {
 public:
  Ref<::Image> Image, Place;  // the photo, and what lies behind it
  Ref<::Text> Title, ResultMsg, Score, Rank;
  Ref<StarController> Star;
  Ref<CanvasGroup> RankGroup;
  Ref<Toggle> ResultToggle, ProductToggle;
  Ref<::ContestResultElementList> RewardList;
  Ref<Button> CollectBtn;
  Ref<::DressupElementListAdapter> DressupElementListAdapter;
  struct Fields : ViewFields<&ContestResultView::Image, &ContestResultView::Place, &ContestResultView::Title,
                             &ContestResultView::ResultMsg, &ContestResultView::Score, &ContestResultView::Rank, &ContestResultView::Star,
                             &ContestResultView::RankGroup, &ContestResultView::ResultToggle, &ContestResultView::ProductToggle,
                             &ContestResultView::RewardList, &ContestResultView::CollectBtn,
                             &ContestResultView::DressupElementListAdapter> {};

  void FinishInit() override;
  bool HidesTabs() const override { return false; }
  bool HasBackButton() const override { return true; }
  void GoBack() override;

 private:
  void ShowScore(float seconds);
  void ShowPrizes(bool animated, float after);
};
