#include "ui/widgets/SelectButton.h"

#include "base/Log.h"
#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "ui/BindingManager.h"

static const Registered<SelectButton> registered;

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
  if (Btn)
    RegisterBind(Bind<&SelectButton::Btn>(this, [this, onClicked = std::move(onClicked)] {
      IsSelected = !IsSelected;
      if (onClicked) onClicked(*this);
    }));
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
