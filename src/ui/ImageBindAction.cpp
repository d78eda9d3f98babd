#include "ui/ImageBindAction.h"

#include "base/Log.h"
#include "engine/data/SpriteAtlas.h"
#include "engine/scene/Object.h"
#include "ui/PictureRequests.h"

namespace {

// Without the scheme and the server.
std::string DisplayName(const std::string& path) {
  const std::size_t slash = path.find("http") == std::string::npos ? std::string::npos : path.find('/', 10);
  return slash == std::string::npos ? path : path.substr(slash);
}

}  // namespace

void ImageBindAction::OnValueChanged(Image& image, const std::string& value, std::function<void()> onValueChangedAction) const {
  if (value.empty()) return;
  if (!PictureRequests::IsPath(value)) {
    if (!TargetAtlas) return LogWarning("Please define atlas");
    PictureRequests::Forget(image);
    image.SetSprite(TargetAtlas->GetSprite(value));
    if (onValueChangedAction) onValueChangedAction();
    return;
  }
  const auto show = [&image, loaded = OnImageLoaded, shown = std::move(onValueChangedAction)](std::shared_ptr<Texture> picture) {
    if (picture) {
      picture->Name = DisplayName(picture->Name);
      image.SetSprite(Sprite::Of(std::move(picture)));
      if (loaded) loaded(image);
    }
    if (shown) shown();
  };
  PictureRequests::Load(image, value, show);
}

void ImageBindAction::OnUnRegister(Image& image) {
  PictureRequests::Forget(image);
  image.SetSprite(nullptr);
}

void RawImageBindAction::OnValueChanged(RawImage& image, const std::string& path, std::function<void()> onValueChangedAction) const {
  if (path.empty() || (image.Texture && image.Texture->Name == path)) return;
  OnUnRegister(image);
  if (!PictureRequests::IsPath(path)) return LogWarning("User Image instead of RawTexture");
  const auto show = [&image, loaded = OnRawImageLoaded, shown = std::move(onValueChangedAction)](std::shared_ptr<Texture> picture) {
    if (picture) {
      image.SetTexture(std::move(picture));
      if (loaded) loaded(image);
    }
    if (shown) shown();
  };
  PictureRequests::Load(image, path, show);
}

void RawImageBindAction::OnUnRegister(RawImage& image) {
  PictureRequests::Forget(image);
  image.SetTexture(nullptr);
}
