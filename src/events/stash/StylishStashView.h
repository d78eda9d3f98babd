#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/RawImage.h"
#include "events/stash/StylishStashService.h"
#include "startup/Entrance.h"
#include "ui/BaseView.h"

namespace Tovani::KIV::DB { class Product; }

class StylishStashViewModel : public BaseViewModel {
 public:
  const std::string& Price() const { return price_; }
  int CurrentGem() const;
  std::string Title() const;
  std::string BagImageName() const;  // empty, half full or full
  std::shared_ptr<Tovani::KIV::DB::Product> Gift() const;  // that comes with it, the first time

  void OnViewShowing() override;
  void OnBuyBtnClicked();

 private:
  std::string price_;
};

// The box, how full it is, and what it costs to open it.
class StylishStashView : public UIView<StylishStashViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<::Text> MainTitle, RemainingTimer, DescriptionText, CurrentGem, QualifiedGem, MaxGem;
  Ref<RawImage> BagImage;
  Ref<::ProgressBar> ProgressBar;
  Ref<::RectTransform> QualifiedGemGroup;  // stands where it can be opened from
  Ref<Object> TickImage, InfoPanel, ItemPanel;
  Ref<Image> ItemImage, ItemPanelItemImage;
  Ref<::Text> ItemTitle, ItemDescriptionText, InfoPanelFirstPurchaseTxt;
  Ref<Button> CloseBtn, InfoBtn, ItemInfoBtn, BuyBtn, InfoPanelCloseBtn, ItemPanelCloseBtn, CheatAddButton;
  struct Fields : ViewFields<&StylishStashView::MainTitle, &StylishStashView::RemainingTimer, &StylishStashView::DescriptionText,
                             &StylishStashView::CurrentGem, &StylishStashView::QualifiedGem, &StylishStashView::MaxGem,
                             &StylishStashView::BagImage, &StylishStashView::ProgressBar, &StylishStashView::QualifiedGemGroup,
                             &StylishStashView::TickImage, &StylishStashView::InfoPanel, &StylishStashView::ItemPanel,
                             &StylishStashView::ItemImage, &StylishStashView::ItemPanelItemImage, &StylishStashView::ItemTitle,
                             &StylishStashView::ItemDescriptionText, &StylishStashView::InfoPanelFirstPurchaseTxt,
                             &StylishStashView::CloseBtn, &StylishStashView::InfoBtn, &StylishStashView::ItemInfoBtn,
                             &StylishStashView::BuyBtn, &StylishStashView::InfoPanelCloseBtn, &StylishStashView::ItemPanelCloseBtn,
                             &StylishStashView::CheatAddButton> {};

  void FinishInit() override;
  void OnGameUpdate() override;

 private:
  void ShowStash(const StylishStash& stash);
  void ShowGift(const Tovani::KIV::DB::Product& gift);
  void ShowProgressBarAmount(const StylishStash& stash);
};
