#pragma once
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

// How far something has come, in percent.
class ProgressBar : public Component {
  float Percent = 0;

 public:
  using IsWidget = void;
  Ref<RectTransform> Filled;  // its upper anchor follows the progress
  Ref<Text> Label;            // may be missing
  struct Fields : FieldList<&ProgressBar::Filled, &ProgressBar::Label, &ProgressBar::Percent> {};

  float Progress() const { return Percent; }
  void SetProgress(float percent);
  void Furnish();
  void OnCreated() override { SetProgress(Percent); }
};
