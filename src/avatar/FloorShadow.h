#pragma once
#include "avatar/CharacterComponent.h"

// Lets a figure stand on the floor, not before it: a soft shadow, as wide as her stance or as what hangs around her feet.
class FloorShadow : public Component {
 public:
  Ref<CharacterComponent> Figure;
  Ref<Object> LeftToe, RightToe;
  struct Fields : FieldList<&FloorShadow::Figure, &FloorShadow::LeftToe, &FloorShadow::RightToe> {};

  static void Below(CharacterComponent& figure);
  void OnCreated() override;
  void OnLateFrame() override;
};
