#pragma once
#include "challenges/ChallengeInfoViewModel.h"
#include "challenges/RequirementElementView.h"
#include "contest/ContestResultElementView.h"
#include "rewards/PriceElementView.h"

struct ContestEntityInfo;
namespace Tovani::KIV::DB { class Contest; }

// Introduces a contest: what it asks for, what it pays and what it costs. The fee is paid once, however often the player comes back.
class ContestInfoPanelViewModel : public ChallengeInfoViewModel {
 public:
  void Init(std::shared_ptr<Tovani::KIV::DB::Contest> contest);
  const std::shared_ptr<Tovani::KIV::DB::Contest>& Contest() const { return contest_; }
  const RequirementList::Items& ContestRequirementList() const { return requirements_; }
  ContestResultElementList::Items CRVM() const;  // its prizes
  std::vector<RewardData> Fee() const;           // nothing once it is paid
  std::shared_ptr<Tovani::KIV::DB::DealTheme> Deal() const override;
  bool IsSubmitted() const;
  std::string StyleLookText() const;

  void OnViewEntryBtnClicked();

 private:
  std::shared_ptr<ContestEntityInfo> Entry() const;
  bool Enter() override;
  std::shared_ptr<IDressupContext> Context() const override;
  std::function<void()> WayBack() const override;

  std::shared_ptr<Tovani::KIV::DB::Contest> contest_;
  RequirementList::Items requirements_;
  bool isAnswered_ = false;  // by the server, which alone knows them: nobody pays for a brief that can't be read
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
                             &ContestInfoPanelView::StyleLookBtn, &ContestInfoPanelView::ViewEntryBtn,
                             &ContestInfoPanelView::DealButton> {};

  void FinishInit() override;

 private:
  void ShowActions();
};
