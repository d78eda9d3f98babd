#include "ui/animations/TransformAnimation.h"

#include <algorithm>

void TransformAnimation::Play() {
  Stop();
  StartRoutine(Animate());
}

void TransformAnimation::Show(const Moment& moment) {
  const auto valueOf = [&](const Vector3Properties& one) {
    return OverLerp::Lerp(moment.On(one.bounceCurve), one.startValue, one.endValue);
  };
  target->SetLocalPosition(valueOf(properties.position));
  target->SetLocalAngles(valueOf(properties.rotation));
  target->SetLocalScale(valueOf(properties.scale));
}

void TransformAnimation::Finish() {
  if (const auto action = std::exchange(OnAnimationEnd, nullptr)) action();
}

void TransformAnimationGroup::Play(const std::string& name, std::function<void()> onAnimationEnd) {
  const auto found = std::ranges::find(TransformProperties, name, &TransformPropertiesName::name);
  if (found == TransformProperties.end()) return;
  TransformAnimation& animation = Owner().GetOrAdd<TransformAnimation>();
  animation.properties = found->properties;
  animation.target = target;
  animation.OnAnimationEnd = std::move(onAnimationEnd);
  animation.Play();
}
