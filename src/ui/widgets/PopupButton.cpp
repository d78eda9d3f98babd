#include "ui/widgets/PopupButton.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"

static const Registered<PopupButton> registered;

void PopupButton::Furnish() {
  Button = &Owner().Add<::Button>();
  Button->Furnish();
  Text = Button->Label;
  Text->Owner().SetName("Text");
  layout::BuildFields(*this, *LayoutType::Of(*this));
}

void PopupButton::OnFrame() {
  if (Image) Image->Owner().SetActive(Image->Sprite != nullptr);
}
