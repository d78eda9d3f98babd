#pragma once
#include <utility>
#include <vector>

#include "base/Decimal.h"
#include "engine/loop/Tween.h"
#include "rewards/RewardElementView.h"
#include "rewards/TransactionPlace.h"
#include "ui/BaseView.h"

// Gives the player what PayOut owes, when the popup closes in whatever way. At some places a film makes it more: one multiplies
// by what a moving handle points at, the other doubles.
class VideoRewardViewModel : public BaseViewModel {
 public:
  inline static int DailyDRAdCap = 0;  // so many such films a day

  using Rewards = RewardElementListAdapter::Items;
  const Rewards& RewardElementVMList() const { return rows_; }
  bool CanShowGameVideo() const { return canShowGameVideo_; }
  bool CanShowDoubleVideo() const { return canShowDoubleVideo_; }
  bool IsVideoWatched() const { return isVideoWatched_; }

  // Each with the place of the meter where it ends: from 0 to 100, in ascending order.
  std::vector<std::pair<Decimal, Decimal>> VideoRewardMultiplier;
  Decimal TargetMultiplier = 1;
  void PointAt(float handle);

  static bool IsSupportType(RewardType type);  // whether it is shown here

  void Init(TransactionPlace tp, bool showVideo, std::string payment = "");
  void AddReward(const RewardData& data);
  int ExtraAmount(RewardType type) const;  // what a film would make of it; 0 when there is none

  void OnCollectBtnClicked();
  void OnWatchBtnClicked();
  void OnDoubleRewardWatchBtnClicked();
  void Close() override;

 private:
  RewardData Multiplied(RewardData reward, Decimal factor) const;  // as much of it as the player would get
  void OfferFilms();
  void OnVideoWatched();
  void OnDoubleRewardVideoWatched();
  void Multiply(Decimal factor);
  void GiveReward();

  TransactionPlace place_ = TransactionPlace::NONE;
  std::string payment_;
  std::vector<RewardData> owed_;  // what the rows show, before it was multiplied
  Rewards rows_;
  bool canShowGameVideo_ = false, canShowDoubleVideo_ = false, isVideoWatched_ = false, isRewardClaimed_ = false;
};

class VideoRewardView : public UIView<VideoRewardViewModel>, public IPopupView {
 public:
  Ref<Object> VideoPanel;  // offers the film that multiplies
  Ref<::RewardElementListAdapter> RewardElementListAdapter;
  std::vector<Ref<::RectTransform>> Sliders;  // the bands of its meter
  std::vector<Ref<::Text>> SliderTexts;
  Ref<::RectTransform> Handle;
  Ref<::Text> ExtraCoin, ExtraGem, ExtraTicket;
  Ref<Button> WatchBtn, CollectBtn;

  Ref<Object> CollectPanel;
  Ref<::Text> CPExtra;
  Ref<::RewardElementListAdapter> CPRewardElementListAdapter;
  Ref<Button> CPCollectBtn;
  Ref<Object> CPDoubleCollectGroup;  // offers the film that doubles
  Ref<Button> CPNormalCollectBtn, CPDoubleCollectBtn;

  struct Fields : ViewFields<&VideoRewardView::VideoPanel, &VideoRewardView::RewardElementListAdapter, &VideoRewardView::Sliders,
                             &VideoRewardView::SliderTexts, &VideoRewardView::Handle, &VideoRewardView::ExtraCoin,
                             &VideoRewardView::ExtraGem, &VideoRewardView::ExtraTicket, &VideoRewardView::WatchBtn,
                             &VideoRewardView::CollectBtn, &VideoRewardView::CollectPanel, &VideoRewardView::CPExtra,
                             &VideoRewardView::CPRewardElementListAdapter, &VideoRewardView::CPCollectBtn,
                             &VideoRewardView::CPDoubleCollectGroup, &VideoRewardView::CPNormalCollectBtn,
                             &VideoRewardView::CPDoubleCollectBtn> {};

  void FinishInit() override;

 private:
  void ChangePanel();
  void SetupSliders();
  void StartHandle();
  void UpdateExtraCurrency();

  Tween handle_;
};
