#pragma once
#include <cstdint>
#include <functional>

#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

// How much of something is done: a bar with "3/10".
class SliderWithText : public Component {
 public:
  Ref<Text> ProgressText;
  Ref<::Slider> Slider;
  struct Fields : FieldList<&SliderWithText::ProgressText, &SliderWithText::Slider> {};

  void SetProgress(std::int64_t current, std::int64_t total);
  // Fills up in one second, after the delay.
  void AutoRun(std::int64_t from, std::int64_t to, std::int64_t total, std::function<void()> onFinish, float delay);

 private:
  void ShowCount(std::int64_t current, std::int64_t total);
};
