#pragma once
#include "challenges/RequirementElementView.h"
#include "contest/ContestResultElementView.h"
#include "rewards/PriceElementView.h"

struct ContestEntityInfo;
namespace Tovani::KIV::DB {
class Contest;
class DealTheme;
}

// Introduces a contest: what it asks for, what it pays and what it costs. The fee is paid once, however often the player comes back.
class ContestInfoPanelViewModel : public BaseViewModel {
 public:
  void Init(std::shared_ptr<Tovani::KIV::DB::Contest> contest);
  const std::shared_ptr<Tovani::KIV::DB::Contest>& Contest() const { return contest_; }
  const RequirementList::Items& ContestRequirementList() const { return requirements_; }
  ContestResultElementList::Items CRVM() const;              // its prizes
  std::vector<RewardData> Fee() const;                       // nothing once it is paid
  std::shared_ptr<Tovani::KIV::DB::DealTheme> Deal() const;  // clothes for it that are on offer; or none
  bool IsSubmitted() const;
  std::string StyleLookText() const;

  void OnStyleLookClicked();
  void OnViewEntryBtnClicked();
  void OnDealButtonClicked();

 private:
  std::shared_ptr<ContestEntityInfo> Entry() const;
  bool PayFee() const;
  void OpenDressup();

  std::shared_ptr<Tovani::KIV::DB::Contest> contest_;
  RequirementList::Items requirements_;
  bool isLeaving_ = false;
};

class ContestInfoPanelView : public UIView<ContestInfoPanelViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Image> Picture;
  Ref<::Text> Title, Description;
  Ref<::RequirementList> RequirementList;
  Ref<::ContestResultElementList> ContestResultElementList;
  Ref<Object> EntryRewardsContainer, FeeContainer;
  Ref<::Text> EntryRewardText;
  Ref<PriceList> Fee;
  Ref<Button> CloseBtn, StyleLookBtn, ViewEntryBtn, DealButton;
  struct Fields : ViewFields<&ContestInfoPanelView::Picture, &ContestInfoPanelView::Title, &ContestInfoPanelView::Description,
                             &ContestInfoPanelView::RequirementList, &ContestInfoPanelView::ContestResultElementList,
                             &ContestInfoPanelView::EntryRewardsContainer, &ContestInfoPanelView::FeeContainer,
                             &ContestInfoPanelView::EntryRewardText, &ContestInfoPanelView::Fee, &ContestInfoPanelView::CloseBtn,
                             &ContestInfoPanelView::StyleLookBtn, &ContestInfoPanelView::ViewEntryBtn, &ContestInfoPanelView::DealButton> {};

  void FinishInit() override;

 private:
  void ShowActions();
};
