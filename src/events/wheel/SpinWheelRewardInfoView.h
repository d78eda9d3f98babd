#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/wheel/SpinWheelService.h"
#include "ui/lists/ElementListAdapter.h"

// A prize of a wheel, and how likely it is.
class SpinWheelRewardElementViewModel : public UICollectionViewModel {
 public:
  SpinWheelRewardElementViewModel(Tovani::KIV::DB::SpinWheelTierContent content, float chance);

  const Tovani::KIV::DB::SpinWheelTierContent SpinWheelTierContent;
  const double Probability;  // in percent, with two decimals
};

class SpinWheelRewardElementView : public UICollectionView<SpinWheelRewardElementViewModel> {
 public:
  Ref<Image> ColorBG, Icon;
  Ref<::Text> Index, Amount, Probability;
  struct Fields : ViewFields<&SpinWheelRewardElementView::ColorBG, &SpinWheelRewardElementView::Icon, &SpinWheelRewardElementView::Index,
                             &SpinWheelRewardElementView::Amount, &SpinWheelRewardElementView::Probability> {};

  void ShowItem() override;
};

class SpinWheelRewardElementListAdapter : public ElementListAdapter<SpinWheelRewardElementView> {};

class SpinWheelRewardInfoViewModel : public BaseViewModel {
 public:
  const SpinWheelRewardElementListAdapter::Items& RewardList() const { return rows_; }
  void Init(int spinWheelTier);

 private:
  SpinWheelRewardElementListAdapter::Items rows_;
};

// All prizes of a wheel, the rarest kind first.
class SpinWheelRewardInfoView : public UIView<SpinWheelRewardInfoViewModel>, public IPopupView {
 public:
  Ref<::Text> Title;
  Ref<::SpinWheelRewardElementListAdapter> SpinWheelRewardElementListAdapter;
  Ref<Button> BtnClose, BtnCloseBG;  // the second one lies beside the list
  struct Fields : ViewFields<&SpinWheelRewardInfoView::Title, &SpinWheelRewardInfoView::SpinWheelRewardElementListAdapter,
                             &SpinWheelRewardInfoView::BtnClose, &SpinWheelRewardInfoView::BtnCloseBG> {};

  void FinishInit() override;
};
