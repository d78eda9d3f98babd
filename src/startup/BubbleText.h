#pragma once
#include <string>

#include "core/NotifyProperty.h"
#include "engine/ui/Text.h"

// A hint in a speech bubble, placed in a screen.
class BubbleText : public NotifyPropertyBehaviour {
 public:
  Ref<::Text> Text;
  Ref<Object> BubbleTick;  // if any: once it is there, its animation takes the bubble away
  struct Fields : FieldList<&BubbleText::Text, &BubbleText::BubbleTick> {};

  void SetText(std::string text) { Text->SetText(std::move(text)); }
  void SetActive(bool active, bool animate);
  bool IsActive() const;
  void Replay();  // its opening, for somebody who looks elsewhere
  void Furnish();
};
