#include "contest/VoteLookView.h"

#include "core/extensions/ImageExtensions.h"
#include "player/UserDataService.h"

static const Registered<VoteLookView> registered;
static const Registered<VoteLookList> registeredList;

void VoteLookViewModel::ShowResult(std::string result, bool isPicked) {
  result_ = std::move(result);
  isPicked_ = isPicked;
  OnPropertyChanged<&VoteLookViewModel::Result>();
  OnPropertyChanged<&VoteLookViewModel::IsPicked>();
}

void VoteLookView::ShowItem() {
  const VoteLookViewModel& model = ViewModel();
  const auto load = [](const Ref<RawImage>& image, const std::string& path, std::function<void()> whenThere) {
    RawImageBindAction().OnValueChanged(*image, path, [image, whenThere] {
      if (image->Texture) ImageExtensions::Fill(*image), whenThere();
    });
  };
  load(Photo, model.Look.image_path, model.OnImageLoaded);
  load(UserIcon, UserDataService::UserProfileImagePath(model.Look.userDeviceId), [icon = DefaultUserIcon] { icon->SetActive(false); });
  Name->SetText(model.Look.userName);
  OnTap<&VoteLookView::Btn>([this] { ViewModel().OnPicked(); });
  Follow<&VoteLookViewModel::Result>([this](const std::string& result) {
    Result->SetText(result);
    ResultContainer->SetActive(!result.empty());
  });
  Follow<&VoteLookViewModel::IsPicked>(Picked);
}
