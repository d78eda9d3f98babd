#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "rewards/PriceElementView.h"
#include "ui/BaseView.h"

// The allowance of the day: the first one ever is free, the later ones cost a film.
class DailyRewardsViewModel : public BaseViewModel {
 public:
  void Init() { OnPropertyChanged<&DailyRewardsViewModel::AdLoaded>(); }  // when its screen is shown

  bool AdLoaded() const;  // or she needs none
  bool IsFulfilled() const;
  bool IsFirst() const;  // she has never taken one

  void OnCollectBtnClicked();
};

// A part of the shop.
class DailyRewardsView : public UIView<DailyRewardsViewModel> {
 public:
  Ref<Object> Highlight;  // for whoever has never taken one
  Ref<PriceList> Amounts;
  Ref<::Text> DailyRewardTimeRemaining;
  Ref<Button> DailyRewardsBtn;
  Ref<Object> FilmMark;
  struct Fields : ViewFields<&DailyRewardsView::Highlight, &DailyRewardsView::Amounts, &DailyRewardsView::DailyRewardTimeRemaining,
                             &DailyRewardsView::DailyRewardsBtn, &DailyRewardsView::FilmMark> {};

  void FinishInit() override;
  void OnGameUpdate() override;
};
