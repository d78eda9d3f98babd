#pragma once
#include "contest/ContestResultView.h"
#include "engine/ui/RawImage.h"

namespace Tovani::KIV::DB { class Career; }

// The result of a stage on one panel: stars, verdict, and what was worn. It pays for the stars that are new, also if it never closes.
class CareerResultPanelViewModel : public BaseViewModel {
 public:
  void Init(const Tovani::KIV::DB::Career& career);  // completes the stage
  void Show(ChallengeResult result, int addedStar);
  const ChallengeResult& Result() const { return result_; }

  std::vector<std::shared_ptr<DressupElementViewModel>> ProductVMList() const { return result_.WornTiles(); }
  int CoinReward() const { return addedStar_ * (isDoubled_ ? 2 : 1) * CoinsForStar; }
  bool CanDouble() const;
  void OnWatcdAdBtnClicked();
  void Close() override;

 private:
  static constexpr int CoinsForStar = 100;
  void OweStars() const;
  void OnAdWatched();

  ChallengeResult result_;
  std::string payment_;  // none before anything is owed
  int addedStar_ = 0;
  bool isDoubled_ = false;
};

class CareerResultPanelView : public UIView<CareerResultPanelViewModel>, public IPopupView {
 public:
  Ref<RawImage> Image;
  Ref<::Text> Title, RewardMsg, ResultSmallTitle, RewardCurrencyText;
  Ref<StarController> Star;
  Ref<Object> Reward;
  Ref<::DressupElementListAdapter> DressupElementListAdapter;
  Ref<Button> DoneBtn, WatchAdBtn;
  struct Fields : ViewFields<&CareerResultPanelView::Image, &CareerResultPanelView::Title, &CareerResultPanelView::RewardMsg,
                             &CareerResultPanelView::ResultSmallTitle, &CareerResultPanelView::RewardCurrencyText,
                             &CareerResultPanelView::Star, &CareerResultPanelView::Reward,
                             &CareerResultPanelView::DressupElementListAdapter, &CareerResultPanelView::DoneBtn,
                             &CareerResultPanelView::WatchAdBtn> {};

  void FinishInit() override;

 private:
  void ShowScore();
};
