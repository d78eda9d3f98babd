#include "player/screens/ButtonPasswordShowEvent.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"

static const Registered<ButtonPasswordShowEvent> registered;

void ButtonPasswordShowEvent::Show(InputField::Kind kind) {
  const Object* parent = Owner().Parent();
  if (const auto field = parent ? parent->GetInChildren<InputField>(false) : nullptr) field->SetContentKind(kind);
}

void ButtonPasswordShowEvent::OnPointerDown(const PointerEvent& event) {
  Button::OnPointerDown(event);
  Show(InputField::Kind::Standard);
}

void ButtonPasswordShowEvent::OnPointerUp(const PointerEvent& event) {
  Button::OnPointerUp(event);
  Show(InputField::Kind::Password);
}

void ButtonPasswordShowEvent::OnDisabled() {
  Button::OnDisabled();
  Show(InputField::Kind::Password);
}
