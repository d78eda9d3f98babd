#pragma once
#include "engine/scene/Component.h"

class Object;

// Fades everything below it, and says whether widgets there react and catch the pointer.
class CanvasGroup : public Component {
 public:
  using IsWidget = void;
  float Alpha = 1;
  bool Interactable = true;
  bool BlocksPointer = true;        // what blocks but isn't interactable swallows taps
  bool IgnoreParentGroups = false;
  struct Fields : FieldList<&CanvasGroup::Alpha, &CanvasGroup::Interactable, &CanvasGroup::BlocksPointer,
                            &CanvasGroup::IgnoreParentGroups> {};
};

// What all enabled groups from a widget upwards come to.
struct GroupState {
  float alpha = 1;
  bool interactable = true, blocksPointer = true;

  static GroupState Of(const Object& widget);
  GroupState Within(const CanvasGroup& group) const;  // this is the state above the group
};
