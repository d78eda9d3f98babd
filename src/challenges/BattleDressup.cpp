#include "challenges/BattleDressup.h"

#include "avatar/CharacterManager.h"
#include "challenges/BattleContestantView.h"
#include "challenges/DetailPanelView.h"
#include "contest/AskForSubmitPopupView.h"
#include "contest/WornLook.h"
#include "data/GlobalNamingText.h"
#include "data/db/BattleRequirement.h"
#include "dressup/DressupViewModel.h"
#include "dressup/KeptOutfit.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

std::string BattleDressup::Key() const { return Format("battle_{0}", battle_->BattleId); }

void BattleDressup::CountRequirements(DressupViewModel&, Counted counted) {
  const auto requirements = battle_->BattleRequirementList();
  counted(RequirementMatcher::CountMet(requirements, JudgedLook()), int(requirements.size()));
}

void BattleDressup::OpenReview(DressupViewModel& dressup) {
  const auto rows = [look = JudgedLook()](const auto& requirements) { return RequirementList::Of(requirements, look); };
  DetailPanelViewModel::Challenge challenge{.Title = battle_->Title(), .Description = battle_->RichShowDescription(),
                                            .Requirements = rows(battle_->BattleRequirementList()),
                                            .SubmitText = GlobalNamingText::InUse()->Submit(),
                                            .Place = TransactionPlace::RequestDressup, .Bonuses = rows(battle_->BattleBonusList()),
                                            .Restrictions = rows(battle_->BattleRestrictionList()), .HighlightsSubmit = false};
  UIViewController::Instance().LoadView<DetailPanelView>([&](auto&, auto& panel) { panel.Init(std::move(challenge), dressup); });
}

void BattleDressup::Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) {
  const auto fight = [battle = battle_, photo] {
    UIViewController::Instance().LoadView<BattleContestantView>([&](auto&, auto& match) { match.Init(battle, photo); });
  };
  UIViewController::Instance().LoadView<AskForSubmitPopupView>([&](auto&, auto& popup) {
    popup.Init(photo, [key = Key(), fight, dressup = Ref(&dressup)](AskForSubmitPopupViewModel& popup) {
      KeptOutfit::Keep(key, CharacterManager::Instance()->GetEquippedItemIds());
      dressup->LeaveFor(fight);
      UIViewController::Instance().CloseView(&popup, true);
    });
  });
}
