#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

// Shows the password that is written beside it, for as long as it is held.
class ButtonPasswordShowEvent : public Button {
 public:
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnDisabled() override;

 private:
  void Show(InputField::Kind kind);
};
