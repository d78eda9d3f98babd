#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

// One of the choices of a popup: its caption, with an icon in front of it when there is one.
class PopupButton : public Component {
 public:
  Ref<::Image> Image;
  Ref<::Text> Text;
  Ref<::Button> Button;
  struct Fields : FieldList<&PopupButton::Image, &PopupButton::Text, &PopupButton::Button> {};

  void Furnish();
  void OnFrame() override;
};
