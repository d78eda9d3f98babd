#pragma once
#include "engine/ui/InputField.h"

// The blinking line that shows where the next letter goes.
class Caret : public Graphic {
 public:
  Ref<InputField> Field;
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&Caret::Field>> {};
  Caret() { RaycastTarget = false; }

  void Draw(Painter& painter) const override;
};
