#pragma once
#include <vector>

#include "engine/scene/Component.h"

class Toggle;

// Toggles of which one is on: tabs, choices.
class ToggleGroup : public Component {
 public:
  bool AllowSwitchOff = false;  // tapping the one that is on leaves none
  struct Fields : FieldList<&ToggleGroup::AllowSwitchOff> {};

  Ref<Toggle> ActiveToggle() const;  // none when all are off
  void Register(Toggle& toggle);
  void Unregister(Toggle& toggle);
  void NotifyOn(Toggle& toggle);  // switches the others off, with their events

 private:
  std::vector<Ref<Toggle>> toggles_;
};
