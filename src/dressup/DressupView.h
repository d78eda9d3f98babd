#pragma once
#include "dressup/DressupElementView.h"
#include "dressup/DressupViewModel.h"
#include "dressup/FigureInHand.h"
#include "dressup/ProductScreens.h"
#include "engine/loop/Tween.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "startup/Entrance.h"

class DressupBackgroundView;
struct MaskParam;

class BrandListAdapter : public ElementGridAdapter<BrandIconElementView> {};

// She stands on the left with her tools below; on the right is the panel with all that she can wear.
class DressupView : public UIView<DressupViewModel>, public IDressupScreen, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  // Beside her
  Ref<Object> DescriptionContainer, TrackingRequirementContainer, TrackingTick;
  Ref<::Text> Description, TrackingRequirementText;
  Ref<Button> DealBtn;
  Ref<Object> Tools;
  Ref<Button> ZoomBtn, UserEquipmentBtn, UsePreviousBtn, UseNextBtn, PauseAniBtn, PlayAniBtn;
  Ref<Object> UnownedProductIndicator;
  Ref<::Text> UnownedProductText;
  Ref<Slider> AnimationSlider;

  // The panel
  Ref<::RectTransform> RightPanelContainer;
  Ref<Button> ExpandBtn;
  Ref<::RectTransform> ExpandBtnImage;
  Ref<Toggle> ProductToggle, LookToggle, PoseToggle;
  Ref<Object> CategoryPage, ProductPage;
  Ref<::DressupCategoryListAdapter> DressupCategoryListAdapter;
  Ref<Object> BrandTabElementGroup;
  Ref<Toggle> BrandExpandToggle;
  Ref<BrandListAdapter> BrandListView;
  Ref<Button> ProductTabBackBtn, ProductTabFilterBtn;
  Ref<::Text> ProductTabTitle, DealWarningText;
  Ref<::DressupElementListAdapter> DressupElementListAdapter;
  Ref<Button> ReviewBtn, ProfileSnapshotReadyBtn;
  Ref<Object> ReviewNotify;

  // The photo
  Ref<Object> SnapShotContainer;
  Ref<Button> SnapShotBtn;

  // Hints for beginners
  Ref<BubbleText> CheckRequirementBubble, CheckEquippedItemBubble, CheckUndoBubble, RotationTutorialBubble, ZoomBubble;

  struct Fields : ViewFields<&DressupView::DescriptionContainer, &DressupView::TrackingRequirementContainer,
                             &DressupView::TrackingTick, &DressupView::Description,
                             &DressupView::TrackingRequirementText, &DressupView::DealBtn, &DressupView::Tools, &DressupView::ZoomBtn,
                             &DressupView::UserEquipmentBtn, &DressupView::UsePreviousBtn, &DressupView::UseNextBtn,
                             &DressupView::PauseAniBtn, &DressupView::PlayAniBtn, &DressupView::UnownedProductIndicator,
                             &DressupView::UnownedProductText, &DressupView::AnimationSlider, &DressupView::RightPanelContainer,
                             &DressupView::ExpandBtn, &DressupView::ExpandBtnImage, &DressupView::ProductToggle,
                             &DressupView::LookToggle, &DressupView::PoseToggle, &DressupView::CategoryPage, &DressupView::ProductPage,
                             &DressupView::DressupCategoryListAdapter, &DressupView::BrandTabElementGroup,
                             &DressupView::BrandExpandToggle, &DressupView::BrandListView, &DressupView::ProductTabBackBtn,
                             &DressupView::ProductTabFilterBtn, &DressupView::ProductTabTitle, &DressupView::DealWarningText,
                             &DressupView::DressupElementListAdapter, &DressupView::ReviewBtn, &DressupView::ProfileSnapshotReadyBtn,
                             &DressupView::ReviewNotify, &DressupView::SnapShotContainer, &DressupView::SnapShotBtn,
                             &DressupView::CheckRequirementBubble, &DressupView::CheckEquippedItemBubble, &DressupView::CheckUndoBubble,
                             &DressupView::RotationTutorialBubble, &DressupView::ZoomBubble> {};

  void FinishInit() override;
  std::shared_ptr<Tovani::KIV::DB::Request> Customer() const override;
  bool IsForOwnClothes() const override;
  void UpdateElement() override { ViewModel().UpdateElement(); }
  bool HasBackButton() const override;
  void GoBack() override { ViewModel().OnBackBtnClicked(); }
  bool HoldsBackLevelUps() const override { return ViewModel().Career() != nullptr; }

 private:
  void BindFigure();
  void BindGestures();
  void BindTabs();
  void BindLists();
  void BindTab(const Ref<Toggle>& toggle, DressupMainTab tab);
  void BindChallenge();

  void ShowOutfitChange();
  void ShowAnimationSlider(bool isPaused);

  void SlidePanel(bool isIn);
  void ShowPhotoMode(bool isTakingPhoto);
  void ShowReview();
  void ShowTracked();
  void BindHints();
  void ShowHint();
  bool CanShow(DressupHint hint) const;
  void Teach(const Ref<BubbleText>& bubble, std::string text, ::RectTransform& target, const MaskParam& mask);

  bool wasZoomed_ = false;
  FigureInHand figure_;
  Tween sliding_;
  Ref<DressupBackgroundView> backdrop_;
  Ref<BubbleText> shownBubble_;
  Ref<::RectTransform> taught_;  // what the shown bubble speaks of
  bool isHintHidden_ = false;
};
