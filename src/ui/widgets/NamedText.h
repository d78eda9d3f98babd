#pragma once
#include <string>

#include "engine/ui/Text.h"

// Gives the text beside it the words that the player's language has for a tag. For captions that never change.
class NamedText : public Component {
 public:
  using IsWidget = void;
  std::string Tag;
  struct Fields : FieldList<&NamedText::Tag> {};

  void OnCreated() override;
};
