#include "ui/widgets/SliderWithText.h"

#include "base/Format.h"
#include "engine/loop/Tween.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<SliderWithText> registered;
static const Sample<SliderWithText> sample([](auto& slider) { slider.SetProgress(3, 10); });

void SliderWithText::SetProgress(std::int64_t current, std::int64_t total) {
  Slider->SetMaxValue(float(total));
  Slider->SetValue(float(current));
  ShowCount(current, total);
}

void SliderWithText::AutoRun(std::int64_t from, std::int64_t to, std::int64_t total, std::function<void()> onFinish, float delay) {
  SetProgress(from, total);
  const auto read = [this] { return Slider->Value(); };
  const auto write = [this](float value) { Slider->SetValue(value); };
  Tween::To(this, read, write, float(to), 1)
      .SetDelay(delay)
      .OnUpdate([this, total] { ShowCount(std::int64_t(Slider->Value()), total); })
      .OnComplete(std::move(onFinish));
}

void SliderWithText::ShowCount(std::int64_t current, std::int64_t total) {
  ProgressText->SetText(Format("{0}/{1}", current, total));
}
