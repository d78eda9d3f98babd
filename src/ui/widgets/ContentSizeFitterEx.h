#pragma once
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

// Lets a short text be as wide as it is, and holds a long one within its container.
class ContentSizeFitterEx : public ContentSizeFitter {
 public:
  Ref<RectTransform> RT;   // the container
  float WidthOffset = 0;   // of the container's width, that the text leaves free
  Ref<::Text> Text;        // its own when none is named
  struct Fields : JoinedFields<ContentSizeFitter::Fields, FieldList<&ContentSizeFitterEx::RT, &ContentSizeFitterEx::WidthOffset,
                                                                  &ContentSizeFitterEx::Text>> {};

  void CheckText();

  void OnStart() override;
  void OnFrame() override { CheckText(); }
  void Furnish() {}

 private:
  void Hold(float width);

  Vec2 held_;  // the container's width and the offset that the text was last held by
};
