#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <limits>

#include "engine/loop/Engine.h"

void AudioSource::Play() {
  Stop();
  Start(Clip, Loop);
}

void AudioSource::Start(const std::shared_ptr<AudioClip>& clip, bool loop) {
  if (!clip || !IsActiveAndEnabled()) return;
  const double now = Engine::Instance().Time.real;
  std::erase_if(sounds_, [now](const Sound& sound) { return sound.end <= now; });
  const double end = loop ? std::numeric_limits<double>::infinity() : now + clip->Seconds();
  sounds_.push_back({clip, clip->Play(loop), end});
}

void AudioSource::Stop() {
  for (const Sound& sound : sounds_) sound.clip->Stop(sound.channel);
  sounds_.clear();
}

bool AudioSource::IsPlaying() const {
  const double now = Engine::Instance().Time.real;
  return std::any_of(sounds_.begin(), sounds_.end(), [now](const Sound& sound) { return sound.end > now; });
}
