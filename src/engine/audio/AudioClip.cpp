#include "engine/audio/AudioClip.h"

#include <SDL_mixer.h>

#include "base/Log.h"
#include "engine/audio/AudioDevice.h"
#include "engine/loop/MainThread.h"

std::shared_ptr<AudioClip> AudioClip::Load(const std::filesystem::path& file) {
  std::shared_ptr<AudioClip> clip;
  Safely("a sound", [&] {
    auto device = AudioDevice::Shared();
    if (Mix_Chunk* chunk = Mix_LoadWAV(file.c_str())) clip.reset(new AudioClip(std::move(device), *chunk));
    else LogError("reading the sound " + file.string(), Mix_GetError());
  });
  if (!MainThread::IsHere()) SDL_TLSCleanup();  // the mixer leaves something on every thread
  return clip;
}

AudioClip::AudioClip(std::shared_ptr<AudioDevice> device, Mix_Chunk& chunk)
    : device_(std::move(device)), chunk_(chunk), seconds_(device_->SecondsOf(chunk)) {}

AudioClip::~AudioClip() { Mix_FreeChunk(&chunk_); }
