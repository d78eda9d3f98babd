#include "engine/ui/Toggle.h"

#include "engine/scene/Object.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Theme.h"
#include "engine/ui/ToggleGroup.h"

void Toggle::SetOn(bool on) {
  if (on == On) return;
  SetOnSilently(on);
  RaiseChanged();
}

void Toggle::SetOnSilently(bool on) {
  On = on;
  ShowState();
}

void Toggle::RaiseChanged() {
  if (On && Group) Group->NotifyOn(*this);
  Changed.Emit(On);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  const bool mustStay = On && Group && !Group->AllowSwitchOff;
  if (IsInteractable() && !mustStay) SetOn(!On);
}

// It stays in its group while it is hidden: another one may be chosen in the meantime.
void Toggle::OnEnabled() {
  if (Group) Group->Register(*this);
}

void Toggle::ShowState() {
  for (const auto& object : ShownWhenOn) if (object) object->SetActive(On);
  for (const auto& object : ShownWhenOff) if (object) object->SetActive(!On);
  if (Label) Label->Color = On ? SelectedColor : NormalColor;
}

void Toggle::SetGroup(ToggleGroup* group) {
  if (Group) Group->Unregister(*this);
  Group = group;
  if (Group && IsActiveAndEnabled()) Group->Register(*this);
}

void Toggle::SetLabel(std::string text) {
  if (Label) Label->SetText(std::move(text));
}

void Toggle::Furnish() {
  furniture::Background(Owner(), "chip");
  if (ShownWhenOn.empty()) ShownWhenOn.push_back(&furniture::Box(Owner(), "On", "chosen chip").Owner());
  if (!Label) {
    Label = &furniture::Label(Owner(), "Label", "chip");
    NormalColor = Label->Color;
    SelectedColor = Theme::Instance().Label("chosen chip").color;
  }
  ShowState();
}
