#include "engine/audio/AudioClip.h"

#include <SDL_mixer.h>

#include "base/Log.h"
#include "engine/audio/AudioDevice.h"
#include "engine/loop/MainThread.h"

namespace {

class Sound : public AudioClip {
 public:
  Sound(std::shared_ptr<AudioDevice> device, Mix_Chunk& chunk)
      : AudioClip(device->SecondsOf(chunk)), device_(std::move(device)), chunk_(chunk) {}
  ~Sound() override { Mix_FreeChunk(&chunk_); }

 private:
  int Play(bool loop) override { return device_->Play(chunk_, loop); }
  void Stop(int channel) override { device_->Stop(channel, chunk_); }

  const std::shared_ptr<AudioDevice> device_;
  Mix_Chunk& chunk_;
};

class Music : public AudioClip {
 public:
  Music(std::shared_ptr<AudioDevice> device, Mix_Music& music)
      : AudioClip(Mix_MusicDuration(&music)), device_(std::move(device)), music_(music) {}
  ~Music() override { Mix_FreeMusic(&music_); }

 private:
  int Play(bool loop) override { return Mix_PlayMusic(&music_, loop ? -1 : 1) == 0 ? ++latest_ : -1; }
  void Stop(int channel) override {
    if (channel == latest_) Mix_HaltMusic();
  }

  static inline int latest_ = 0;  // every start counts as a channel
  const std::shared_ptr<AudioDevice> device_;
  Mix_Music& music_;
};

template <typename Clip>
std::shared_ptr<AudioClip> Read(const std::filesystem::path& file, auto read) {
  std::shared_ptr<AudioClip> clip;
  Safely("a sound", [&] {
    auto device = AudioDevice::Shared();
    if (auto* data = read(file.c_str())) clip = std::make_shared<Clip>(std::move(device), *data);
    else LogError("reading the sound " + file.string(), Mix_GetError());
  });
  if (!MainThread::IsHere()) SDL_TLSCleanup();  // the mixer leaves something on every thread
  return clip;
}

}  // namespace

std::shared_ptr<AudioClip> AudioClip::Load(const std::filesystem::path& file) {
  return Read<Sound>(file, [](const char* name) { return Mix_LoadWAV(name); });
}

std::shared_ptr<AudioClip> AudioClip::LoadMusic(const std::filesystem::path& file) { return Read<Music>(file, Mix_LoadMUS); }
