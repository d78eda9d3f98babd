#pragma once
#include "engine/scene/Component.h"

// What a widget asks of the group it lies in. Below zero: what its other components say.
class LayoutElement : public Component {
 public:
  using IsWidget = void;
  bool IgnoreLayout = false;
  float MinWidth = -1, MinHeight = -1, PreferredWidth = -1, PreferredHeight = -1, FlexibleWidth = -1, FlexibleHeight = -1;
  struct Fields : FieldList<&LayoutElement::IgnoreLayout, &LayoutElement::MinWidth, &LayoutElement::MinHeight,
                            &LayoutElement::PreferredWidth, &LayoutElement::PreferredHeight, &LayoutElement::FlexibleWidth,
                            &LayoutElement::FlexibleHeight> {};
};
