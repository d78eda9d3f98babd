#pragma once
#include "engine/ui/RawImage.h"
#include "rewards/RewardElementView.h"
#include "rewards/daily/DailyLoginBlockView.h"
#include "startup/Entrance.h"
#include "ui/BaseView.h"

// The gift of today. Closing the screen pays it, once.
class DailyLoginViewModel : public BaseViewModel {
 public:
  const std::string& Banner() const { return banner_; }
  const RewardElementListAdapter::Items& TotalDaysRewardList() const { return gifts_; }  // of the milestone that was tapped

  void OnViewShowing() override;
  void OnCloseBtnClicked();
  void RefreshTotalDaysRewardList(int day);

 private:
  std::string banner_;
  RewardElementListAdapter::Items gifts_;
  bool isCollected_ = false;
};

// The cloakroom: seven hooks with their tags, and a seam of thirty stitches that grows by one with each visit.
class DailyLoginView : public UIView<DailyLoginViewModel>, public IQueueView, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<RawImage> BannerImage;
  Ref<::Text> MainTitle;
  std::vector<Ref<DailyLoginBlockView>> DailyBlock;
  Ref<Object> ProgressBar;
  Ref<Image> Stitch;  // the first of thirty
  Ref<::RectTransform> Handle;  // the needle
  std::vector<Ref<Button>> DayButtons;  // of the milestones
  std::vector<Ref<Object>> DayTicks;
  Ref<Button> CloseTotalDayRewardsPanelButton;
  Ref<Object> TotalDayRewardsPanel;
  Ref<::RectTransform> TotalDayRewardsPanelArrow;
  Ref<::Text> TotalDayRewardsDetails;
  Ref<RewardElementListAdapter> TotalDaysRewardList;
  Ref<Button> CloseBtn, ClaimBtn;
  struct Fields : ViewFields<&DailyLoginView::BannerImage, &DailyLoginView::MainTitle, &DailyLoginView::DailyBlock,
                             &DailyLoginView::ProgressBar, &DailyLoginView::Stitch, &DailyLoginView::Handle, &DailyLoginView::DayButtons,
                             &DailyLoginView::DayTicks, &DailyLoginView::CloseTotalDayRewardsPanelButton,
                             &DailyLoginView::TotalDayRewardsPanel, &DailyLoginView::TotalDayRewardsPanelArrow,
                             &DailyLoginView::TotalDayRewardsDetails, &DailyLoginView::TotalDaysRewardList, &DailyLoginView::CloseBtn,
                             &DailyLoginView::ClaimBtn> {};

  void FinishInit() override;

 private:
  void ShowBlocks();
  void MakeSeam();
  void ShowSeam(float days);
  void ShowMilestones(int days);
  void OnTotalDayButtonClicked(std::size_t milestone);
  void OnFallen(const DailyLoginBlockView& block);
  void SewOneStitch();
  void AnnounceMilestone(int day);

  std::vector<Ref<Image>> stitches_;
};
