#include "shell/SoundManager.h"

#include <filesystem>

#include "engine/files/Content.h"

Ref<SoundManager> SoundManager::Instance() {
  static SoundManager silent;
  const auto woken = SceneManager::Instance();
  return woken ? woken : &silent;
}

void SoundManager::OnCreated() {
  if (!BecomeInstance()) return;
  source_ = &Owner().Add<AudioSource>();
  bgMusicSource_ = &Owner().Add<AudioSource>();
  bgMusicSource_->Loop = true;
}

std::shared_ptr<AudioClip> SoundManager::Clip(std::string_view tag) const {
  const auto found = clips_.find(tag);
  return found == clips_.end() ? nullptr : found->second;
}

void SoundManager::Play(std::string_view tag, bool forcePlay) {
  const auto clip = Clip(tag);
  if (CanPlaySound && clip && source_ && (forcePlay || !source_->IsPlaying())) source_->PlayOneShot(clip);
}

void SoundManager::PlayBackgroundMusic() {
  if (!bgMusicSource_) return;
  if (!CanPlaySound) return bgMusicSource_->Stop();
  const auto music = Clip(SoundTag::BgMusic);
  if (!music || bgMusicSource_->IsPlaying()) return;
  bgMusicSource_->Clip = music;
  bgMusicSource_->Play();
}
