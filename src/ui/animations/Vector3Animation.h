#pragma once
#include <functional>

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"
#include "ui/animations/OverLerp.h"
#include "ui/animations/TimedAnimation.h"

struct Vector3Properties {
  Vec3 startValue, endValue;
  Curve bounceCurve = Curve::EaseInOut();
  struct Fields : FieldList<&Vector3Properties::startValue, &Vector3Properties::endValue, &Vector3Properties::bounceCurve> {};
};

// Moves, turns or scales an object: its own when no target is named.
class Vector3Animation : public TimedAnimation {
 public:
  Vector3Properties properties;
  Ref<Object> target;
  std::function<void()> OnAnimationEnd;  // called once by those that say so, then forgotten
  struct Fields : JoinedFields<TimedAnimation::Fields, FieldList<&Vector3Animation::properties, &Vector3Animation::target>> {};

  void OnCreated() override {
    if (!target) target = &Owner();
  }

 protected:
  Vec3 ValueAt(const Moment& moment) const {
    return OverLerp::Lerp(moment.On(properties.bounceCurve), properties.startValue, properties.endValue);
  }
  void TellEnd() {
    if (const auto action = std::exchange(OnAnimationEnd, nullptr)) action();
  }
};

class PositionAnimation : public Vector3Animation {
  void Show(const Moment& moment) override { target->SetLocalPosition(ValueAt(moment)); }
};

class RotationAnimation : public Vector3Animation {  // in degrees
  void Show(const Moment& moment) override { target->SetLocalAngles(ValueAt(moment)); }
};

class ScaleAnimation : public Vector3Animation {
  void Show(const Moment& moment) override { target->SetLocalScale(ValueAt(moment)); }
};

// Moves a widget between two places, as measured from its anchors.
class AnchorPositionAnimation : public Vector3Animation {
  void Show(const Moment& moment) override { target->UiRect().AnchoredPosition = ValueAt(moment).Flat(); }
  void Finish() override { TellEnd(); }
};
