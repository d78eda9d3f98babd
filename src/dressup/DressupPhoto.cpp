// She is photographed: alone, in front of the challenge's place.
#include "avatar/CharacterManager.h"
#include "dressup/DressupBackgroundView.h"
#include "dressup/DressupViewModel.h"
#include "dressup/ProductScreens.h"
#include "engine/data/Texture.h"
#include "engine/ui/Screen.h"
#include "player/UserDataService.h"
#include "player/screens/AskForSubmitProfileIconView.h"
#include "shell/EventController.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

namespace {

constexpr int HighestPhoto = 2048, ProfilePicture = 512;
constexpr float PhotoAspect = 9 / 16.f;
constexpr int ProfileZoom = 2, ProfileZoomBefore = 1;

std::shared_ptr<Texture> Photograph(bool isProfilePicture) {
  const int height = std::min(int(Screen::Size().y) / 2 * 2, isProfilePicture ? ProfilePicture : HighestPhoto);
  const int width = isProfilePicture ? height : int(float(height) * PhotoAspect);
  const auto place = UIViewController::Instance().GetView<DressupBackgroundView>();
  const auto posing = place ? place->PoseFor({float(width), float(height)}) : nullptr;
  auto photo = std::make_shared<Texture>();
  photo->SetPicture(CharacterManager::Instance()->OrthographicCameraSetup->ToPicture(width, height));
  return photo;
}

}  // namespace

void DressupViewModel::SetTakingPhoto(bool isTaking, int zoomLevel) {
  isTakingPhoto_ = isTaking;
  SetZoomLevel(zoomLevel);
  SetIsExpanded(!isTaking);
  OnPropertyChanged<&DressupViewModel::ShowSnapShotBtn>();
  OnPropertyChanged<&DressupViewModel::ShowProfileSnapShotReadyBtn>();
}

// What is still on its way was in no review, and would displace what the photo shows: it belongs to nobody any more.
void DressupViewModel::GotoContestSnapShot() {
  if (isDressed_) ++CharacterManager::Instance()->MainCharacter()->RequestedOutfits;
  SetTakingPhoto(true, context_ ? context_->OptionalZoomLevel() : ProfileZoom);
}

void DressupViewModel::LeaveSnapShot() {
  SetTakingPhoto(false, context_ ? zoomLevel_ : ProfileZoomBefore);
  UpdateElement();  // for the photo she has taken off what isn't the player's
}

void DressupViewModel::OnProfileSnapShotReadyBtnClicked() {
  if (ItemsToBuy().empty()) GotoContestSnapShot();
  else UserEquipmentClicked();
}

void DressupViewModel::OnSnapShotBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::SnapShotBtn, true);
  UIEffectManager::Instance()->DisableHighlight();
  if (!context_ || context_->IsPhotographedInOwnClothes()) CharacterManager::Instance()->RemoveNotOwnedItems({}, true);
  CharacterManager::Instance()->OpenEyes();
  EventController::Instance().TakeSnapshot();
  const auto photo = Photograph(!context_);
  if (context_) context_->Submit(*this, photo);
  else UIViewController::Instance().LoadView<AskForSubmitProfileIconView>([photo](auto&, auto& ask) { ask.Init(photo); });
}
