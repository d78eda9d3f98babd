#include "ui/animations/StepAnimations.h"

#include "engine/scene/Object.h"
#include "engine/ui/Animator.h"

void CallbackAnimation::Stop() {
  BaseAnimation::Stop();
  stopCallback.Invoke();
}

Routine CallbackAnimation::Animate() {
  co_await WaitForDelay();
  callback.Invoke();
}

Routine SetActiveAnimation::Animate() {
  Switch(!endState);
  co_await WaitForDelay();
  Switch(endState);
}

void SetActiveAnimation::Switch(bool active) const {
  for (const auto& one : target) one->SetActive(active);
}

void TriggerAnimation::Stop() {
  delayTimer = 0;
  animator->Play(stateName);
  animator->Speed = 0;
}

Routine TriggerAnimation::Animate() {
  co_await WaitForDelay();
  animator->Speed = speed;
}
