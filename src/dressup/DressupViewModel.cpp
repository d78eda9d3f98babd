// How the screen opens and closes.
#include "dressup/DressupViewModel.h"

#include "avatar/CharacterManager.h"
#include "data/AppDataService.h"
#include "data/PopupTag.h"
#include "data/db/Career.h"
#include "data/db/Category.h"
#include "data/db/Popup.h"
#include "dressup/DressupBackgroundView.h"
#include "dressup/KeptOutfit.h"
#include "dressup/ProductScreens.h"
#include "player/UsedProductService.h"
#include "player/UserDataService.h"
#include "shell/StatisticsService.h"
#include "shell/ServiceManager.h"
#include "ui/PopupView.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

void DressupViewModel::Init(std::shared_ptr<IDressupContext> context) {
  context_ = std::move(context);
  UIViewController::Instance().LoadView<DressupBackgroundView>(
      [this](auto&, auto& backdrop) { backdrop.Init(context_ ? context_->FashionPath() : ""); });
  ShowTabs(false);
  const auto characters = CharacterManager::Instance();
  characters->ShowCharacter(true);
  const bool isFaceOnly = context_ && context_->IsZoomLocked();
  if (isFaceOnly) SetZoomLevel(context_->OptionalZoomLevel());
  if (context_) characters->Turn(float(context_->OptionalRotateAngle()));
  CheckAndEnableTutorial();
  const auto outfit = FirstOutfit();
  showsFilter_ = !outfit.empty() || !Career() || Career()->CareerId > 2;  // beginners start without it
  if (!outfit.empty()) WearLastTimeDressing(outfit);
  else characters->WearDefaultItems({}, Weakly(this, [this] { OnInitWearFinished(); }));
  if (context_) context_->OnOpened(*this);
  OnMainToggled(isFaceOnly ? DressupMainTab::LookTab : DressupMainTab::ProductTab);
}

void DressupViewModel::InitProfileSnapShot() {
  isForProfilePicture_ = true;
  zoomLevel_ = 1;
  Init();
}

// As herself she is kept, too.
std::string DressupViewModel::OutfitKey() const { return context_ ? context_->Key() : "profile"; }

std::vector<int> DressupViewModel::FirstOutfit() const {
  const auto kept = KeptOutfit::Of(OutfitKey());
  return context_ ? context_->FirstOutfit(kept) : kept;
}

void DressupViewModel::WearLastTimeDressing(const std::vector<int>& productIds) {
  ShowLoadingIcon();
  std::vector<std::string> ids;
  for (const int id : productIds) ids.push_back(ToText(id));
  const auto characters = CharacterManager::Instance();
  auto outfit = Service<AppDataService>()->GetProductsByProductId(true, productIds);
  Service<AppDataService>()->GetAnimations([&](const Product& expression, const Product& pose) {
    if (!expression) outfit.push_back(characters->DefaultExpression());
    if (!pose) outfit.push_back(characters->DefaultPose());
  }, ids);
  std::erase(outfit, nullptr);
  characters->WearProduct(outfit, Weakly(this, [this] { OnInitWearFinished(); }), {}, true);
}

void DressupViewModel::OnInitWearFinished() {
  CloseLoadingIcon();
  CharacterManager::Instance()->MainCharacter()->InitCharacterProductHistory();  // nobody steps back behind the first outfit
  isDressed_ = true;
  UpdateElement();
  RegisterBind(Player().Bind<&UserData::OwenedProducts>(this, [this] { UpdateElement(); }));
  RegisterBind(Player().Bind<&UserData::RentedProducts>(this, [this] { UpdateElement(); }));
  RegisterBind(Player().Bind<&UserData::UsedProducts>(this, [this] { UpdateElement(); }));  // a contest may ask for something fresh
  ShowFirstPopup();
}

void DressupViewModel::ShowFirstPopup() {
  if (!UserDataService()->LogFirstStat(std::string(PopupTag::PopupTutorial))) return;
  const auto row = Service<AppDataService>()->GetPopup(PopupTag::PopupTutorial);
  if (!row) return;
  const auto begin = Weakly(this, [this](PopupViewModel&) {
    HighlightCategory(Tovani::KIV::DB::Category::DressesId);
    UserDataService()->LogFirstStat(ToText(StatisticsService::FirstStat::TUTORIAL_SHOW_DIALOG));
  });
  UIViewController::Instance().LoadView<PopupView>([row, begin](auto&, auto& popup) {
    popup.Init(row->Title(), Format("\n{0}\n", row->Text()), PopupButtonInfo{row->ButtonText(), begin});
  });
}

void DressupViewModel::OnBackBtnClicked() {
  if (isTakingPhoto_) return LeaveSnapShot();
  KeepOutfit();
  LeaveFor(nullptr);
}

// After each change, since the game may end at any time. For the photo she takes off what isn't the player's.
void DressupViewModel::KeepOutfit() const {
  if (isDressed_ && !isTakingPhoto_) KeptOutfit::Keep(OutfitKey(), CharacterManager::Instance()->GetEquippedItemIds());
}

void DressupViewModel::LeaveFor(std::function<void()> next) {
  UIEffectManager::Instance()->Transition(false, false, Weakly(this, [this, next = std::move(next)] {
    UIViewController::Instance().CloseView(this, true);
    if (next) next();
  }), true);
}

void DressupViewModel::Close() {
  if (tab_ != DressupMainTab::None) PutAway();
  BaseViewModel::Close();
}

// An outfit that is still on its way belongs to nobody any more.
void DressupViewModel::PutAway() {
  const auto characters = CharacterManager::Instance();
  ++characters->MainCharacter()->RequestedOutfits;
  if (isDressed_) {
    if (context_) context_->OnClosed(characters->GetEquippedItemIds());
    if (!context_ || !context_->Request()) characters->RemoveNotOwnedItems({}, true);
  }
  characters->ShowCharacter(false);
  ShowTabs(true);
  Service<UsedProductService>()->ClearResetUsedClickedProductIdList();
  UIViewController::Instance().CloseAllView<DressupBackgroundView>();
  UIViewController::Instance().CloseAllView<IDressupPanel>();
}
