#pragma once
#include "events/book/BookOfTreasureView.h"

class BookOfTreasureBannerViewModel : public BookScreenModel {
 public:
  void OnBtnClicked() const { OpenCover(); }
};

// The book in the lobby. New tokens fly to it and are counted there.
class BookOfTreasureBannerView : public UIView<BookOfTreasureBannerViewModel> {
 public:
  Ref<Button> Btn;
  Ref<::Text> TitleText, TimerText, ProgresssText;
  Ref<ProgressBar> ProgresssBar;
  Color HighlightColor;  // of the bar while it counts
  Ref<Image> NextRewardImage;
  Ref<::RectTransform> ParticlePosition;
  struct Fields : ViewFields<&BookOfTreasureBannerView::Btn, &BookOfTreasureBannerView::TitleText, &BookOfTreasureBannerView::TimerText,
                             &BookOfTreasureBannerView::ProgresssText, &BookOfTreasureBannerView::ProgresssBar,
                             &BookOfTreasureBannerView::HighlightColor, &BookOfTreasureBannerView::NextRewardImage,
                             &BookOfTreasureBannerView::ParticlePosition> {};

  void FinishInit() override;
  void OnGameUpdate() override;

 private:
  void ShowBook();
  void CountTokens();
  void EarnTokenAni();

  bool isCounting_ = false;
};
