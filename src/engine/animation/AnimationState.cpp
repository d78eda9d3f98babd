#include "engine/animation/AnimationState.h"

#include <algorithm>
#include <cmath>

void AnimationState::FadeIn(float seconds) {
  isPlaying_ = true;
  fading_ = seconds > 0 ? 1 / seconds : 0;
  if (seconds <= 0) weight_ = 1;
}

void AnimationState::FadeOut(float seconds) {
  if (seconds > 0) fading_ = -1 / seconds;
  else Stop();
}

void AnimationState::Stop() {
  isPlaying_ = false;
  Time = weight_ = fading_ = 0;
}

void AnimationState::Advance(float seconds, std::vector<AnimationEvent>& reached) {
  weight_ = std::clamp(weight_ + fading_ * seconds, 0.f, 1.f);
  if (weight_ == 0 && fading_ < 0) return Stop();
  const float from = Time, length = Length();
  Time += Speed * seconds;
  const bool isLoop = Wrap == ClipWrap::Loop && length > 0;
  for (const ClipEvent& event : clip_->Events)
    if ((event.time >= from && event.time < Time) || (isLoop && event.time + length < Time))
      reached.push_back({event.method, event.reference, this});
  if (isLoop && Time > length) Time = std::fmod(Time, length);
  if (Wrap == ClipWrap::Once && Time > length) Stop();
}
