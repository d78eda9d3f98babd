#include "engine/audio/AudioDevice.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <mutex>
#include <stdexcept>

#include "base/Log.h"

namespace {

constexpr int Channels = 32;  // sounds at a time

bool Open() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  if (Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0) return true;
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return false;
}

bool OpenSilence() {
  SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
  return Open();
}

// Clips are loaded and freed by workers too, so that one device may close while the next one opens.
std::mutex& Opening() {
  static std::mutex& mutex = *new std::mutex;  // never freed: they may be at it until the very end
  return mutex;
}

}  // namespace

std::shared_ptr<AudioDevice> AudioDevice::Shared() {
  static std::weak_ptr<AudioDevice>& open = *new std::weak_ptr<AudioDevice>;
  std::lock_guard lock(Opening());
  auto device = open.lock();
  if (!device) open = device = std::shared_ptr<AudioDevice>(new AudioDevice);
  return device;
}

AudioDevice::AudioDevice() {
  if (!Open()) {
    LogInfo("there is no sound on this machine");
    if (!OpenSilence()) throw std::runtime_error(SDL_GetError());
  }
  Mix_AllocateChannels(Channels);
  int rate = 0, count = 0;
  Uint16 format = 0;
  Mix_QuerySpec(&rate, &format, &count);
  bytesPerSecond_ = double(rate) * count * SDL_AUDIO_BITSIZE(format) / 8;
}

AudioDevice::~AudioDevice() {
  std::lock_guard lock(Opening());
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  if (SDL_WasInit(0) == 0) SDL_Quit();  // the last one out: frees what the library keeps for itself
}

double AudioDevice::SecondsOf(const Mix_Chunk& chunk) const { return chunk.alen / bytesPerSecond_; }

int AudioDevice::Play(Mix_Chunk& chunk, bool loop) { return Mix_PlayChannel(-1, &chunk, loop ? -1 : 0); }

void AudioDevice::Stop(int channel, const Mix_Chunk& chunk) {
  if (channel >= 0 && Mix_Playing(channel) && Mix_GetChunk(channel) == &chunk) Mix_HaltChannel(channel);
}
