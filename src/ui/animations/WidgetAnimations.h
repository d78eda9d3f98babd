#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "ui/animations/TimedAnimation.h"

// Fades everything below a group in or out: below its own object when no target is named.
class CanvasFadeAnimation : public TimedAnimation {
 public:
  float startValue = 0, endValue = 1;
  Curve bounceCurve = Curve::EaseInOut();
  Ref<CanvasGroup> target;
  struct Fields : JoinedFields<TimedAnimation::Fields, FieldList<&CanvasFadeAnimation::startValue, &CanvasFadeAnimation::endValue,
                                                                 &CanvasFadeAnimation::bounceCurve, &CanvasFadeAnimation::target>> {};

  void OnCreated() override;

 private:
  void Show(const Moment& moment) override;
};

// Moves the part of a texture that a widget shows.
class RawImageRectAnimation : public TimedAnimation {
 public:
  Vec4 startValue{0, 0, 1, 1}, endValue{0, 0, 1, 1};  // x, y, width and height
  Curve bounceCurve = Curve::EaseInOut();
  Ref<RawImage> target;
  bool lockToEndValue = false;
  struct Fields : JoinedFields<TimedAnimation::Fields, FieldList<&RawImageRectAnimation::startValue, &RawImageRectAnimation::endValue,
                                                                 &RawImageRectAnimation::bounceCurve, &RawImageRectAnimation::target,
                                                                 &RawImageRectAnimation::lockToEndValue>> {};

 private:
  void Show(const Moment& moment) override;
  void End() override;
};

// Blends a picture from one colour to another. Played again, it starts over and does not run twice.
class ImageColorAnimation : public TimedAnimation {
 public:
  Color startValue, endValue;
  Curve bounceCurve = Curve::EaseInOut();  // what it has beyond 0 and 1 is cut off
  Ref<Image> target;
  bool lockToEndValue = false;
  bool isPlaying = false;
  struct Fields : JoinedFields<TimedAnimation::Fields, FieldList<&ImageColorAnimation::startValue, &ImageColorAnimation::endValue,
                                                                 &ImageColorAnimation::bounceCurve, &ImageColorAnimation::target,
                                                                 &ImageColorAnimation::lockToEndValue>> {};

  void Play() override;
  void Stop() override;
  Routine Animate() override;
  void OnDisabled() override;

 private:
  void Show(const Moment& moment) override;
  void End() override;
  void Finish() override { isPlaying = false; }
};
