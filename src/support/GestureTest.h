#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A card to feel with one finger or two. It says what it has felt.
class GestureTest : public Component {
 public:
  Ref<Image> Card;    // its layout gives it the recognizers, and passes on what they tell
  Ref<Object> Ear;    // to this
  Ref<::Text> Said;
  struct Fields : FieldList<&GestureTest::Card, &GestureTest::Ear, &GestureTest::Said> {};

  void OnStart() override;

 private:
  void Say(const std::string& word);

  std::string last_;
  int times_ = 0;  // in a row
};
