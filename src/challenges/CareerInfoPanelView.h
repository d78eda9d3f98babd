#pragma once
#include "challenges/CareerHintElementView.h"
#include "challenges/ChallengeInfoViewModel.h"
#include "challenges/RequirementElementView.h"
#include "contest/ContestResultElementView.h"

// Introduces one stage of the career: what it asks for, what it pays, and the way in.
class CareerInfoPanelViewModel : public ChallengeInfoViewModel {
 public:
  void Init(std::shared_ptr<Tovani::KIV::DB::Career> career);
  const std::shared_ptr<Tovani::KIV::DB::Career>& Career() const { return career_; }
  ContestResultElementList::Items CRVM() const;  // its prizes

 private:
  bool Enter() override;
  std::shared_ptr<IDressupContext> Context() const override;

  std::shared_ptr<Tovani::KIV::DB::Career> career_;
};

class CareerInfoPanelView : public UIView<CareerInfoPanelViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Image> Picture;
  Ref<::Text> Title, Description;
  Ref<::RequirementList> RequirementList;
  Ref<::CareerHintList> CareerHintList;
  Ref<::ContestResultElementList> ContestResultElementList;
  Ref<Object> EntryRewardsContainer;
  Ref<::Text> EntryRewardText;
  Ref<Button> CloseBtn, StyleLookBtn;
  struct Fields : ViewFields<&CareerInfoPanelView::Picture, &CareerInfoPanelView::Title, &CareerInfoPanelView::Description,
                             &CareerInfoPanelView::RequirementList, &CareerInfoPanelView::CareerHintList,
                             &CareerInfoPanelView::ContestResultElementList, &CareerInfoPanelView::EntryRewardsContainer,
                             &CareerInfoPanelView::EntryRewardText, &CareerInfoPanelView::CloseBtn, &CareerInfoPanelView::StyleLookBtn> {};

  void FinishInit() override;
};
