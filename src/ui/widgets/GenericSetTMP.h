#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/ui/Text.h"

class RectTransform;

// Several texts of one repeated item, filled in one go.
class GenericSetTMP : public Component {
 public:
  std::vector<Ref<Text>> texts;
  struct Fields : FieldList<&GenericSetTMP::texts> {};

  void SetText(std::span<const std::string> args);  // texts beyond them stay as they are
  RectTransform& rectTransform() const;
};
