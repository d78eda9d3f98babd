#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/BaseView.h"

// Gems for a film, with a pause after each, a few times a day.
class AdRewardsViewModel : public BaseViewModel {
 public:
  void Init();  // when its screen is shown

  bool AdLoaded() const { return adLoaded_; }
  std::string GemText() const;  // "5 Gems"
  bool IsFulfilledTime() const;  // the pause is over
  std::string NextWatchTime() const;

  void OnCollectBtnClicked();

 private:
  DateTime NextWatch() const;
  static void GiveReward();

  int gems_ = 0, waitingSeconds_ = 0, iapAdsWatchMax_ = 0;
  bool adLoaded_ = false;
};

// A part of the shop.
class AdRewardsView : public UIView<AdRewardsViewModel> {
 public:
  Ref<::Text> AdRewardWatchDesc;
  Ref<Button> AdRewardsBtn;
  Ref<Object> FilmMark;
  struct Fields : ViewFields<&AdRewardsView::AdRewardWatchDesc, &AdRewardsView::AdRewardsBtn, &AdRewardsView::FilmMark> {};

  void FinishInit() override;
  void OnGameUpdate() override;
};
