#include "ui/animations/CopyTransformAnimation.h"

#include "engine/loop/Engine.h"
#include "ui/animations/OverLerp.h"

Routine CopyTransformControlledAnimation::Animate() {
  co_await WaitForDelay();
  while (t <= 1 && Owner().IsActive()) {
    Place();
    co_await EndOfFrame();
  }
  Follow(*endTransform);
}

void CopyTransformControlledAnimation::Place() const {
  const float at = bounceCurve.At(t);
  target->SetPosition(OverLerp::Lerp(at, startTransform->Position(), endTransform->Position()));
  target->SetRotation(OverLerp::Lerp(at, startTransform->Rotation(), endTransform->Rotation()));
}

void CopyTransformControlledAnimation::Follow(const Object& other) const {
  target->SetPosition(other.Position());
  target->SetRotation(other.Rotation());
}

Routine CopyTransformAnimation::Animate() {
  t = 0;
  Follow(*startTransform);
  co_await WaitForDelay();
  while (t < 1) {
    Place();
    t += Engine::Instance().Time.unscaledDelta / duration;
    co_await EndOfFrame();
  }
  Follow(*endTransform);
}
