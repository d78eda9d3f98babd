#include "engine/ui/Button.h"

#include "engine/scene/Object.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Theme.h"

void Button::Click() {
  if (!IsInteractable()) return;
  const LayoutEvent event = OnClick;  // a listener may end this button
  Clicked.Emit();
  event.Invoke();
}

void Button::OnPointerClick(const PointerEvent&) { Click(); }

void Button::SetLabel(std::string text) {
  if (Label) Label->SetText(std::move(text));
}

void Button::SetStyle(const ButtonStyle& style) {
  if (const auto image = Get<Image>()) image->Box = style.box;
  if (Label) Label->SetStyle(style.label);
  OpacityWhenOff = style.opacityWhenOff;
  if (style.height > 0) Owner().UiRect().SetHeight(style.height);
}

void Button::SetStyle(std::string_view button) { SetStyle(Theme::Instance().Button(button)); }

void Button::Furnish() {
  furniture::Background(Owner(), "primary");
  if (!Label) Label = &furniture::Label(Owner(), "Label", "primary");
}
