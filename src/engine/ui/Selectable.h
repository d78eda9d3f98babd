#pragma once
#include "engine/input/PointerHandlers.h"
#include "engine/scene/Component.h"

// A widget that the player uses. It and all below it are drawn a little smaller while a finger is on it, and paler when
// it is switched off, unless its style says that in another way.
class Selectable : public Component, public PressHandler {
 public:
  using IsWidget = void;
  bool Interactable = true;
  float OpacityWhenOff = 0.45f;
  struct Fields : FieldList<&Selectable::Interactable, &Selectable::OpacityWhenOff> {};

  bool IsInteractable() const;  // its groups count too
  bool IsPressed() const { return pressed_; }
  float ShownScale() const;
  float ShownOpacity() const { return Interactable ? 1 : OpacityWhenOff; }

  void OnPointerDown(const PointerEvent&) override { SetPressed(true); }
  void OnPointerUp(const PointerEvent&) override { SetPressed(false); }
  void OnDisabled() override { pressed_ = false; }

 protected:
  virtual float PressedScale() const { return 0.96f; }

 private:
  void SetPressed(bool pressed);
  bool pressed_ = false;
  double since_ = -1;
};
