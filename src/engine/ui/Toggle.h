#pragma once
#include <vector>

#include "base/Signal.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "engine/ui/ToggleGroup.h"

class Object;

// A switch, a check box or a tab.
class Toggle : public Selectable, public ClickHandler {
  bool On = false;

 public:
  Ref<ToggleGroup> Group;                // of which one is on
  std::vector<Ref<Object>> ShownWhenOn;  // active exactly while it is on: the tick, or the list that belongs to a tab
  std::vector<Ref<Object>> ShownWhenOff;
  Ref<Text> Label;
  Color NormalColor{0.169f, 0.133f, 0.188f, 1}, SelectedColor;  // of the label
  struct Fields : JoinedFields<Selectable::Fields, FieldList<&Toggle::Group, &Toggle::ShownWhenOn, &Toggle::ShownWhenOff,
                                                             &Toggle::Label, &Toggle::NormalColor, &Toggle::SelectedColor,
                                                             &Toggle::On>> {};

  Signal<bool> Changed;
  bool IsOn() const { return On; }
  void SetOn(bool on);            // tells the listeners when that is a change
  void SetOnSilently(bool on);
  void RaiseChanged();            // tells them in any case
  void SetGroup(ToggleGroup* group);  // null: it is on its own
  void SetLabel(std::string text);  // nothing without a label
  void Furnish();

  void OnCreated() override { ShowState(); }
  void OnEnabled() override;
  void OnPointerClick(const PointerEvent&) override;

 private:
  void ShowState();
};
