#pragma once
#include "engine/ui/ScrollView.h"

// Lets a list grow with what is in it, up to a height; only beyond that does it scroll. So does a card around a list.
class DynamicScrollActivator : public Component {
 public:
  float MaxHeight = 0, MinHeight = 0;
  Ref<RectTransform> Content;
  struct Fields : FieldList<&DynamicScrollActivator::MaxHeight, &DynamicScrollActivator::MinHeight,
                            &DynamicScrollActivator::Content> {};

  void OnFrame() override;
  void Furnish() {}

 private:
  float cachedHeight_ = 0;
};
