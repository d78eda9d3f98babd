#pragma once
#include <string>

#include "base/Signal.h"
#include "engine/ui/Event.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

struct ButtonStyle;

// Does something when it is tapped.
class Button : public Selectable, public ClickHandler {
 public:
  Ref<Text> Label;  // may be missing
  LayoutEvent OnClick;  // what the layout has wired; the code's own listeners come first
  struct Fields : JoinedFields<Selectable::Fields, FieldList<&Button::Label, &Button::OnClick>> {};

  Signal<> Clicked;
  void RemoveAllListeners() { Clicked.DisconnectAll(); }
  void Click();  // as if it was tapped; nothing happens when it isn't interactable

  void SetLabel(std::string text);            // nothing without a label
  void SetStyle(const ButtonStyle& style);     // box, label and height
  void SetStyle(std::string_view button);      // by its name in the theme
  void Furnish();  // for templates: gives a bare button what it lacks

  void OnPointerClick(const PointerEvent&) override;
};
