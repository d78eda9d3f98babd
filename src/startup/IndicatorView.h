#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// The mark at a tab or an entry where there is something new: a dot, or how many.
class IndicatorView : public Component {
 public:
  Ref<Image> IndicatorImage;
  Ref<Text> CountText;
  bool CanDisplayText = false;
  struct Fields : FieldList<&IndicatorView::IndicatorImage, &IndicatorView::CountText, &IndicatorView::CanDisplayText> {};

  int Count() const { return count_; }
  void SetCount(int count);

  void OnCreated() override { SetCount(count_); }

 private:
  int count_ = 0;
};
