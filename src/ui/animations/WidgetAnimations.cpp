#include "ui/animations/WidgetAnimations.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "ui/animations/OverLerp.h"

void CanvasFadeAnimation::OnCreated() {
  if (!target) target = &Owner().GetOrAdd<CanvasGroup>();
}

void CanvasFadeAnimation::Show(const Moment& moment) { target->Alpha = OverLerp::Lerp(moment.On(bounceCurve), startValue, endValue); }

void RawImageRectAnimation::Show(const Moment& moment) {
  const float at = moment.On(bounceCurve);
  target->Part = {OverLerp::Lerp(at, startValue.x, endValue.x), OverLerp::Lerp(at, startValue.y, endValue.y),
                  OverLerp::Lerp(at, startValue.z, endValue.z), OverLerp::Lerp(at, startValue.w, endValue.w)};
}

void RawImageRectAnimation::End() {
  if (lockToEndValue) Show(Moment::End());
}

void ImageColorAnimation::Play() {
  target->Color = startValue;
  TimedAnimation::Play();
}

void ImageColorAnimation::Stop() {
  TimedAnimation::Stop();
  if (resetOnPlay) isPlaying = false;
}

Routine ImageColorAnimation::Animate() {
  if (std::exchange(isPlaying, true)) co_return;  // the one under way has been wound back
  Begin();
  co_await WaitForDelay();
  co_await EndOfFrame();
  co_await Rounds();
}

// With its object switched off the run is gone.
void ImageColorAnimation::OnDisabled() {
  if (!Owner().IsActive()) isPlaying = false;
}

void ImageColorAnimation::Show(const Moment& moment) {
  target->Color = Lerp(startValue, endValue, std::clamp(moment.On(bounceCurve), 0.f, 1.f));
}

void ImageColorAnimation::End() {
  if (lockToEndValue) Show(Moment::End());
}
