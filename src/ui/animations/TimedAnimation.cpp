#include "ui/animations/TimedAnimation.h"

#include "engine/loop/Engine.h"

Routine TimedAnimation::Animate() {
  Begin();
  co_await WaitForDelay();
  co_await Rounds();
}

Routine TimedAnimation::OneRound() {
  while (timer < 1) {
    Show(Moment::At(timer));
    timer += Engine::Instance().Time.delta / Length();
    co_await EndOfFrame();
  }
  timer = 0;
}

Routine TimedAnimation::Rounds() {
  do {
    co_await OneRound();
    End();
  } while (loop && IsEnabled());
  Finish();
}
