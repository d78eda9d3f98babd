#pragma once
#include "challenges/ChallengeInfoViewModel.h"
#include "challenges/RequirementElementView.h"

namespace Tovani::KIV::DB { class Battle; }

// Introduces the player's battle, and takes the fee for it. Everybody has one at a time:
//   LoadView<BattleInfoPanelView>([](auto&, auto& panel) { panel.Init(); });
class BattleInfoPanelViewModel : public ChallengeInfoViewModel {
 public:
  void Init();
  const std::shared_ptr<Tovani::KIV::DB::Battle>& Battle() const { return battle_; }
  int Fee() const;  // 0 once it is paid
  std::shared_ptr<Tovani::KIV::DB::DealTheme> Deal() const override;

 private:
  bool Enter() override;
  std::shared_ptr<IDressupContext> Context() const override;
  std::function<void()> WayBack() const override;

  std::shared_ptr<Tovani::KIV::DB::Battle> battle_;
};

class BattleInfoPanelView : public UIView<BattleInfoPanelViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Image> Picture;
  Ref<::Text> Title, Description;
  Ref<::RequirementList> RequirementList;
  Ref<Object> TicketFeeContainer;
  Ref<::Text> TicketFeeText;
  Ref<Button> CloseBtn, StyleLookBtn, DealButton;
  struct Fields : ViewFields<&BattleInfoPanelView::Picture, &BattleInfoPanelView::Title, &BattleInfoPanelView::Description,
                             &BattleInfoPanelView::RequirementList, &BattleInfoPanelView::TicketFeeContainer,
                             &BattleInfoPanelView::TicketFeeText, &BattleInfoPanelView::CloseBtn, &BattleInfoPanelView::StyleLookBtn,
                             &BattleInfoPanelView::DealButton> {};

  void FinishInit() override;
};
