// She is photographed: alone, in front of the challenge's place.
#include "avatar/CharacterManager.h"
#include "dressup/DressupViewModel.h"
#include "dressup/ProductScreens.h"
#include "engine/data/Texture.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Screen.h"
#include "player/UserDataService.h"
#include "shell/EventController.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/UIEffectManager.h"

namespace {

constexpr int HighestPhoto = 2048, ProfilePicture = 512;
constexpr float PhotoAspect = 9 / 16.f;
constexpr int ProfileZoom = 2, ProfileZoomBefore = 1;

// In the picture's own shape, whatever the screen's, and whether or not the panel is still on its way out.
std::shared_ptr<Texture> Photograph(bool isProfilePicture) {
  auto& figure = *CharacterManager::Instance()->OrthographicCameraSetup;
  const int height = std::min(int(Screen::Size().y) / 2 * 2, isProfilePicture ? ProfilePicture : HighestPhoto);
  figure.StepAside(0);
  auto photo = std::make_shared<Texture>();
  photo->SetPicture(figure.Camera->ToPicture(isProfilePicture ? height : int(float(height) * PhotoAspect), height));
  return photo;
}

}  // namespace

void DressupViewModel::SetTakingPhoto(bool isTaking, int zoomLevel) {
  isTakingPhoto_ = isTaking;
  SetZoomLevel(zoomLevel);
  OnPropertyChanged<&DressupViewModel::ShowSnapShotBtn>();
  OnPropertyChanged<&DressupViewModel::ShowProfileSnapShotReadyBtn>();
}

void DressupViewModel::GotoContestSnapShot() { SetTakingPhoto(true, context_ ? context_->OptionalZoomLevel() : ProfileZoom); }
void DressupViewModel::LeaveSnapShot() { SetTakingPhoto(false, context_ ? zoomLevel_ : ProfileZoomBefore); }

void DressupViewModel::OnProfileSnapShotReadyBtnClicked() {
  if (CharacterManager::Instance()->GetEquippedAndNotOwnedItem(ProductPart::All).empty()) GotoContestSnapShot();
  else UserEquipmentClicked();
}

void DressupViewModel::OnSnapShotBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::SnapShotBtn, true);
  UIEffectManager::Instance()->DisableHighlight();
  if (!context_ || context_->IsPhotographedInOwnClothes()) CharacterManager::Instance()->RemoveNotOwnedItems({}, true);
  EventController::Instance().TakeSnapshot();
  const auto photo = Photograph(!context_);
  if (context_) context_->Submit(*this, photo);
  else if (ProductScreens::ProfilePicture) ProductScreens::ProfilePicture(*this, photo);
}
