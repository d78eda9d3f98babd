#pragma once
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

// A place in the scene that sounds come from. When a sound is over follows from the engine's time and the clip's length,
// so it is the same without loudspeakers.
class AudioSource : public Component {
 public:
  std::shared_ptr<AudioClip> Clip;
  bool Loop = false;
  struct Fields : FieldList<&AudioSource::Clip, &AudioSource::Loop> {};

  void Play();  // its clip from the start, in place of what plays
  void PlayOneShot(const std::shared_ptr<AudioClip>& clip) { Start(clip, false); }  // over what plays
  void Stop();
  bool IsPlaying() const;

  void OnDisabled() override { Stop(); }

 private:
  struct Sound {
    std::shared_ptr<AudioClip> clip;
    int channel;
    double end;  // in the engine's real time
  };
  void Start(const std::shared_ptr<AudioClip>& clip, bool loop);

  std::vector<Sound> sounds_;
};
