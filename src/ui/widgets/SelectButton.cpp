#include "ui/widgets/SelectButton.h"

#include "base/Log.h"
#include "engine/data/SpriteAtlas.h"
#include "engine/data/Texture.h"
#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "ui/BindingManager.h"
#include "ui/Sample.h"

static const Registered<SelectButton> registered;
static const Sample<SelectButton> sample([](auto& button) {
  button.Init(0, "Velvet", "", nullptr);
  button.Set(true);
  const auto dress = Templates::FindSprite("category_dresses");
  const Vec2 size{float(dress->Texture->Width()), float(dress->Texture->Height())};
  button.RawImage->SetTexture(dress->Texture);
  button.RawImage->Part = {dress->Area.x / size.x, dress->Area.y / size.y, dress->Area.width / size.x, dress->Area.height / size.y};
});

void SelectButton::Furnish() {
  Background = &Owner().Add<Image>();
  Background->SetStyle("chip");
  Btn = &Owner().Add<Button>();
  layout::BuildFields(*this, *LayoutType::Of(*this));
}

void SelectButton::Init(int index, const std::string& text, const std::string& imagePath,
                        std::function<void(SelectButton&)> onClicked) {
  if (isInited_) return LogWarning("Select button already initialized");
  Index = index;
  if (Text) Text->SetText(text);
  if (RawImage) RawImageBindAction().OnValueChanged(*RawImage, imagePath);
  if (Btn) {
    OnTap<&SelectButton::Btn>([this, onClicked = std::move(onClicked)] {
      IsSelected = !IsSelected;
      if (onClicked) onClicked(*this);
    });
  }
  isInited_ = true;
}

void SelectButton::OnFrame() {
  if (isInited_ && IsSelected != shownAsSelected_) ShowSelection();
}

void SelectButton::ShowSelection() {
  shownAsSelected_ = IsSelected;
  if (Background) Background->Color = IsSelected ? BackgroundSelectedColor : BackgroundUnselectedColor;
}

void SelectButton::OnDestroyed() {
  UnregisterBind();
  if (RawImage) RawImageBindAction::OnUnRegister(*RawImage);
}
