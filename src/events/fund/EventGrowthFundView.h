#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/fund/GrowthFundController.h"
#include "startup/Entrance.h"
#include "ui/lists/ElementListAdapter.h"

// One reward of one track.
class GrowthFundRewardItem : public Component {
 public:
  Ref<Image> icon;
  Ref<::Text> AmountText;
  Ref<Button> ClaimBtn, LockedBtn;
  Ref<Object> ClaimedTick;
  struct Fields : FieldList<&GrowthFundRewardItem::icon, &GrowthFundRewardItem::AmountText, &GrowthFundRewardItem::ClaimBtn,
                            &GrowthFundRewardItem::LockedBtn, &GrowthFundRewardItem::ClaimedTick> {};

  void Setup(const GrowthFundRewardData& reward);

 private:
  void ShowState();
  void SayWhatUnlocks() const;

  GrowthFundRewardData reward_;
};

class GrowthFundRowViewModel : public UICollectionViewModel {
 public:
  explicit GrowthFundRowViewModel(const GrowthFundController::Row& row) : Row(row) {}
  const GrowthFundController::Row Row;
};

// The three rewards of a level, beside the tape measure.
class GrowthFundRowView : public UICollectionView<GrowthFundRowViewModel> {
 public:
  Ref<::Text> Level, YourLevel;
  Ref<Object> Pin;            // the player's level is here
  Ref<Object> Head;           // of the pin
  Ref<Object> Marks, Thread;  // of the tape, and of the line below the pin
  std::vector<Ref<GrowthFundRewardItem>> Items;
  struct Fields : ViewFields<&GrowthFundRowView::Level, &GrowthFundRowView::YourLevel, &GrowthFundRowView::Pin, &GrowthFundRowView::Head,
                             &GrowthFundRowView::Marks, &GrowthFundRowView::Thread, &GrowthFundRowView::Items> {};

  void ShowItem() override;
  void MovePin(bool isIn);  // sticks it in, or pulls it out
};

class GrowthFundRowListAdapter : public ElementListAdapter<GrowthFundRowView> {};

class EventGrowthFundViewModel : public BaseViewModel {
 public:
  const GrowthFundRowListAdapter::Items& Rewards() const { return rows_; }
  std::string PriceOf(int tier) const;

  void OnViewShowing() override;
  void OnPuchaseTier(int tier);

 private:
  GrowthFundRowListAdapter::Items rows_;
};

// The apprentice's fund: what each level brings, and the two tracks that are sold.
class EventGrowthFundView : public UIView<EventGrowthFundViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;  // below what the top bar opens

  Ref<GrowthFundRowListAdapter> RewardList;
  Ref<Button> btnBack, btnInfo, btnTier2, btnTier3;
  Ref<Object> Tier2Tick, Tier3Tick;
  struct Fields : ViewFields<&EventGrowthFundView::RewardList, &EventGrowthFundView::btnBack, &EventGrowthFundView::btnInfo,
                             &EventGrowthFundView::btnTier2, &EventGrowthFundView::btnTier3, &EventGrowthFundView::Tier2Tick,
                             &EventGrowthFundView::Tier3Tick> {};

  void FinishInit() override;

 private:
  void FetchPrices();
  void ShowTiers();
  void ScrollToPin();
  void AnnounceLevel();
  void MovePin(bool isIn);
};

// Closes at a tap.
class FundPopupViewModel : public BaseViewModel {};
class EventGrowthFundHowToPlayUIView : public UIView<FundPopupViewModel>, public IPopupView {
 public:
  Ref<Button> btnTap;
  struct Fields : ViewFields<&EventGrowthFundHowToPlayUIView::btnTap> {};
  void FinishInit() override;
};
class EventGrowthFundNewTierView : public UIView<FundPopupViewModel>, public IPopupView {
 public:
  Ref<Button> btnBack;
  Ref<Object> Marks;  // of the tape
  struct Fields : ViewFields<&EventGrowthFundNewTierView::btnBack, &EventGrowthFundNewTierView::Marks> {};
  void FinishInit() override;
};
