#pragma once
#include "contest/ContestResultView.h"

// The same result in a few words, for screens that don't want to be left for it.
class ContestResultPpopupView : public UIView<ContestResultViewModel>, public IPopupView {
 public:
  Ref<RawImage> SubmitImage;
  Ref<::Text> Title, Score, Rank;
  Ref<ContestResultElementList> Prizes;
  Ref<Button> CollectBtn, CloseBtn;
  struct Fields : ViewFields<&ContestResultPpopupView::SubmitImage, &ContestResultPpopupView::Title, &ContestResultPpopupView::Score,
                             &ContestResultPpopupView::Rank, &ContestResultPpopupView::Prizes, &ContestResultPpopupView::CollectBtn,
                             &ContestResultPpopupView::CloseBtn> {};

  void FinishInit() override;
};
