#include "shell/SoundManager.h"

#include <filesystem>

#include "engine/files/Content.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"

namespace {

std::filesystem::path FileOf(std::string_view tag) { return ContentFile("sounds") / std::string(tag).append(".wav"); }

}  // namespace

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

std::shared_ptr<AudioClip> SoundManager::ClipOf(std::string_view tag) {
  const auto known = clips_.find(tag);
  if (known != clips_.end()) return known->second;
  const auto file = FileOf(tag);
  return clips_[std::string(tag)] = exists(file) ? AudioClip::Load(file) : nullptr;
}

void SoundManager::Play(std::string_view tag, bool forcePlay) {
  if (!CanPlaySound || !source_ || (!forcePlay && source_->IsPlaying())) return;
  if (const auto clip = ClipOf(tag)) source_->PlayOneShot(clip);
}

void SoundManager::PlayBackgroundMusic() {
  if (!bgMusicSource_) return;
  if (!CanPlaySound) bgMusicSource_->Stop();
  else if (!bgMusicSource_->Clip) LoadMusic();
  else if (!bgMusicSource_->IsPlaying()) bgMusicSource_->Play();
}

void SoundManager::LoadMusic() {
  if (std::exchange(isMusicWanted_, true)) return;
  const std::function<void(std::shared_ptr<AudioClip>)> take = Weakly(this, [this](std::shared_ptr<AudioClip> music) {
    bgMusicSource_->Clip = std::move(music);
    PlayBackgroundMusic();
  });
  TaskPool::Shared().Run([take] {
    const auto music = AudioClip::LoadMusic(FileOf(SoundTag::BgMusic));
    MainThread::Post([take, music] { take(music); });
  });
}
