#pragma once
#include <string>

#include "engine/ui/Text.h"

// Gives the text beside it the words that the player's language has for a tag. For captions that never change. Where no language is there
// yet, the text stays as the layout has it.
class NamedText : public Component {
 public:
  using IsWidget = void;
  std::string Tag;
  struct Fields : FieldList<&NamedText::Tag> {};

  void OnCreated() override;
};
