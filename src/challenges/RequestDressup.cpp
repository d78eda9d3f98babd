#include "challenges/RequestDressup.h"

#include "avatar/CharacterManager.h"
#include "challenges/DetailPanelView.h"
#include "challenges/RequestHiddenBonusPopupView.h"
#include "challenges/RequestResultView.h"
#include "challenges/RequestService.h"
#include "contest/AskForSubmitPopupView.h"
#include "contest/WornLook.h"
#include "data/GlobalNamingText.h"
#include "data/db/RequestRequirement.h"
#include "dressup/DressupViewModel.h"
#include "dressup/KeptOutfit.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

namespace {

using Bonuses = std::vector<std::shared_ptr<Tovani::KIV::DB::RequestRequirement>>;

// Bonuses that the customer hasn't spoken of stay a secret.
RequirementList::Items BonusRows(const Bonuses& bonuses, const RequirementElementViewModel::Look& look) {
  auto rows = RequirementList::Of(bonuses, look);
  for (const auto& bonus : bonuses)
    if (Service<RequestService>()->IsHidden(*bonus))
      (*std::ranges::find(rows, bonus->requireIndex, [](const auto& one) { return one->RequireIndex; }))->Hide();
  return rows;
}

// True when she wears something that the customer has only dreamed of.
bool FindSecrets(const Bonuses& bonuses, const RequirementElementViewModel::Look& look) {
  bool isOneFound = false;
  for (const auto& bonus : bonuses) {
    if (!Service<RequestService>()->IsHidden(*bonus) || !RequirementMatcher::IsMet(*bonus, look)) continue;
    Service<RequestService>()->AddToHiddenTagFound(bonus->requireIndex);
    UIViewController::Instance().LoadView<RequestHiddenBonusPopupView>([bonus](auto&, auto& popup) { popup.Init(*bonus); });
    isOneFound = true;
  }
  return isOneFound;
}

}  // namespace

std::string RequestDressup::Key() const { return Format("request_{0}", request_->RequestId); }

std::vector<int> RequestDressup::FirstOutfit(std::vector<int> kept) const {
  if (!kept.empty()) return kept;
  for (const auto& product : request_->PresetProduct()) kept.push_back(product->ProductId);
  return kept;
}

void RequestDressup::CountRequirements(DressupViewModel& dressup, Counted counted) {
  const auto requirements = request_->RequestRequirementList();
  const auto look = JudgedLook();
  counted(RequirementMatcher::CountMet(requirements, look), int(requirements.size()));
  dressup.SetIsHiddenBonusMet(FindSecrets(request_->RequestBonusList(), look));
}

void RequestDressup::OpenReview(DressupViewModel& dressup) {
  const auto look = JudgedLook();
  DetailPanelViewModel::Challenge challenge{.Title = request_->Title(), .Description = request_->Description(),
                                            .Requirements = RequirementList::Of(request_->RequestRequirementList(), look),
                                            .SubmitText = GlobalNamingText::InUse()->Submit(), .Place = TransactionPlace::RequestDressup,
                                            .Bonuses = BonusRows(request_->RequestBonusList(), look),
                                            .Restrictions = RequirementList::Of(request_->RequestRestrictionList(), look),
                                            .HighlightsSubmit = false};
  UIViewController::Instance().LoadView<DetailPanelView>([&](auto&, auto& panel) { panel.Init(std::move(challenge), dressup); });
}

void RequestDressup::Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) {
  UIViewController::Instance().LoadView<AskForSubmitPopupView>([&](auto&, auto& popup) {
    popup.Init(photo, [this, dressup = Ref(&dressup)](AskForSubmitPopupViewModel& popup) {
      HandOver(*dressup);
      UIViewController::Instance().CloseView(&popup, true);
    });
  });
}

// The customer looks into the mirror at once.
void RequestDressup::HandOver(DressupViewModel& dressup) {
  isHandedOver_ = true;
  KeptOutfit::Keep(Key(), CharacterManager::Instance()->GetEquippedItemIds());
  dressup.LeaveFor([request = request_] {
    UIViewController::Instance().LoadView<RequestResultView>([&](auto&, auto& result) { result.Init(request); });
  });
}

// Until the player comes back to the customer, she is herself.
void RequestDressup::OnClosed(const std::vector<int>&) {
  if (!isHandedOver_) CharacterManager::Instance()->RemoveNotOwnedItems();
}
