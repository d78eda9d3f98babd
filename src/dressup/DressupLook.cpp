// Her outfit, step by step, and how much of what the challenge asks for it has.
#include "avatar/CharacterManager.h"
#include "data/db/Career.h"
#include "data/db/Request.h"
#include "dressup/DressupViewModel.h"
#include "dressup/ProductScreens.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "shop/FilterView.h"
#include "shop/UserEquipmentView.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

using FirstStat = StatisticsService::FirstStat;

DressupViewModel::Rows<Tovani::KIV::DB::Product> DressupViewModel::NotOwnedItems() const {
  auto missing = CharacterManager::Instance()->GetEquippedAndNotOwnedItem(ProductPart::All);
  const auto customer = context_ ? context_->Request() : nullptr;
  for (const auto& hers : customer ? customer->PresetProduct() : Rows<Tovani::KIV::DB::Product>())
    std::erase_if(missing, [&hers](const auto& product) { return product->ProductId == hers->ProductId; });
  return missing;
}

DressupViewModel::Rows<Tovani::KIV::DB::Product> DressupViewModel::ItemsToBuy() const {
  auto missing = NotOwnedItems();
  std::erase_if(missing, [](const auto& product) { return product->IsRented(); });
  return missing;
}

void DressupViewModel::UpdateElement() {
  unownedProducts_ = int(NotOwnedItems().size());
  OnPropertyChanged<&DressupViewModel::UnownedProductCount>();
  OnPropertyChanged<&DressupViewModel::LookChanged>();
  CheckRequirement();
  CheckAndEnableTutorial();
  KeepOutfit();
}

void DressupViewModel::UndoBtnClicked() {
  if (IsSecondCareer() && UserDataService()->ContainFirstStat(ToText(FirstStat::Take_Off_Item_Clicked)))
    UserDataService()->LogFirstStat(ToText(FirstStat::Undo_Clicked));
  CharacterManager::Instance()->Undo();
  UIViewController::Instance().CloseAllView<IProductPreview>();
  UpdateElement();
}

void DressupViewModel::RedoBtnClicked() {
  CharacterManager::Instance()->Redo();
  UpdateElement();
}

void DressupViewModel::UserEquipmentClicked() {
  if (IsSecondCareer() && UserDataService()->LogFirstStat(ToText(FirstStat::Check_Equipped_Item_Clicked))) CheckAndEnableTutorial();
  auto& screens = UIViewController::Instance();
  if (screens.GetView<IWornItems>() && isExpanded_) return screens.CloseAllView<IWornItems>();
  SetIsExpanded(true);
  screens.CloseAllView<IProductPreview>();
  screens.LoadView<UserEquipmentView>([this](auto&, auto& panel) { panel.Init(*this); });
}

void DressupViewModel::OnPreviewOpened() {
  UIEffectManager::Instance()->DisableHighlight();
  UserDataService()->LogFirstStat(ToText(FirstStat::CHALLENGE_PREVIEW_ITEM), context_ ? context_->Parameters() : EventParameters());
}

void DressupViewModel::SetIsExpanded(bool expanded) {
  if (std::exchange(isExpanded_, expanded) == expanded) return;
  OnPropertyChanged<&DressupViewModel::IsExpanded>();
  for (const auto& panel : UIViewController::Instance().GetViewList<IDressupPanel>()) panel->MovePanel(expanded ? 1 : 0);
}

// Once for all that changes in one frame.
void DressupViewModel::CheckRequirement() {
  if (!context_ || std::exchange(isChecking_, true)) return;
  GameManager::Instance()->DelayFrame(1, Weakly(this, [this] {
    isChecking_ = false;
    context_->CountRequirements(*this, Weakly(this, [this](int met, int total) { OnRequirementsCounted(met, total); }));
  }));
}

void DressupViewModel::OnRequirementsCounted(int met, int total) {
  totalRequirements_ = total;
  const bool isBetter = std::exchange(firstCheckDone_, true) && met > requirementsMet_;
  requirementsMet_ = met;
  if (isBetter)
    SoundManager::Instance()->Play(IsAllRequirementMet() ? SoundTag::CheckedAllRequirements : SoundTag::CheckedOneRequirement, true);
  OnPropertyChanged<&DressupViewModel::IsAllRequirementMet>();
  TeachNextTab();
}

void DressupViewModel::OnRequirementClicked(const SharedFilters& filters, ContestRequirement requirement) {
  UIViewController::Instance().CloseAllView<FilterView>();  // pushed aside, they would come back over what is asked for
  UIViewController::Instance().CloseAllView<IProductPreview>();
  trackedRequirement_ = std::move(requirement);
  trackedFilters_ = filters;
  OnPropertyChanged<&DressupViewModel::TrackingContestRequirement>();
  OnFilterApplied(filters);
}

void DressupViewModel::OnReviewBtnClicked() {
  if (!context_ || !isDressed_) return;
  UIViewController::Instance().CloseAllView<IWornItems>();  // pushed aside, it would come back over what the review leads to
  UIEffectManager::Instance()->DisableHighlight();
  trackedRequirement_ = nullptr;
  OnPropertyChanged<&DressupViewModel::TrackingContestRequirement>();
  SoundManager::Instance()->Play(IsAllRequirementMet() ? SoundTag::ReviewButton : SoundTag::NormalButton);
  if (IsSecondCareer() && UserDataService()->ContainFirstStat(ToText(FirstStat::Zoom_ALL_Checked)))
    UserDataService()->LogFirstStat(ToText(FirstStat::Continue_Other_Requirement));
  if (hint_ != DressupHint::None) SetHint(DressupHint::None);
  SetIsExpanded(true);
  context_->OpenReview(*this);
  for (const auto& view : UIViewController::Instance().GetViewList<BaseView>())
    if (dynamic_cast<const IDressupPanel*>(view.Get()))
      view->ViewModelBase()->OnClosed += Weakly(this, [this] { CheckAndEnableTutorial(); });
}
