#include "ui/widgets/PopupButton.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<PopupButton> registered;
static const Sample<PopupButton> sample([](auto& button) { button.Text->SetText("Watch and double"); });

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
