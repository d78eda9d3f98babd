#include "ui/animations/BaseAnimation.h"

#include "engine/loop/Engine.h"

void BaseAnimation::OnEnabled() {
  if (playOnEnable) Play();
}

void BaseAnimation::Play() {
  Stop();
  if (Owner().IsActive()) running_ = StartRoutine(Animate());
}

void BaseAnimation::Stop() {
  timer = delayTimer = 0;
  if (resetOnPlay) StopRoutine(running_);
}

Routine BaseAnimation::Animate() { co_await EndOfFrame(); }

Routine BaseAnimation::WaitForDelay() {
  while (delayTimer < initialDelay) {
    delayTimer += Engine::Instance().Time.delta;
    co_await EndOfFrame();
  }
}
