#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/audio/AudioSource.h"
#include "shell/SceneManager.h"
#include "shell/SoundTag.h"

// Plays short sounds by their tags, and the music behind the game, while the player wants to hear any.
class SoundManager : public SceneManager<SoundManager> {
 public:
  static Ref<SoundManager> Instance();  // a silent one before the scene's own has woken

  bool CanPlaySound = false;  // until the player's setting is known; videos switch it off while they play

  void Play(std::string_view tag, bool forcePlay = false);  // not over another one, unless it is forced
  void PlayBackgroundMusic();                               // or stops it, as CanPlaySound says now
  bool IsPlayingMusic() const { return bgMusicSource_ && bgMusicSource_->IsPlaying(); }

  void OnCreated() override;

 private:
  std::shared_ptr<AudioClip> ClipOf(std::string_view tag);
  void LoadMusic();

  std::map<std::string, std::shared_ptr<AudioClip>, std::less<>> clips_;  // those that were played; none for unknown tags
  Ref<AudioSource> source_, bgMusicSource_;
  bool isMusicWanted_ = false;  // it has been asked for, and comes from a worker
};
