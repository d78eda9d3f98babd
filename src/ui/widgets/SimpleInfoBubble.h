#pragma once
#include <string>
#include <vector>

#include "base/Methods.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

// A short explanation that points at something. It goes when it is tapped.
class SimpleInfoBubble : public Component {
 public:
  Ref<Text> infoText;
  Ref<RectTransform> bubble;
  std::vector<Ref<Object>> arrows;  // one for each side
  struct Fields : FieldList<&SimpleInfoBubble::infoText, &SimpleInfoBubble::bubble, &SimpleInfoBubble::arrows> {};

  void Setup(std::string info, int arrowOrigin);
  void DestroySelf();
  struct Methods : MethodList<&SimpleInfoBubble::DestroySelf> {};
};
