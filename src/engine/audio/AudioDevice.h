#pragma once
#include <memory>

struct Mix_Chunk;

// The machine's loudspeakers, or silence where there are none. Open while anybody holds it.
class AudioDevice {
 public:
  static std::shared_ptr<AudioDevice> Shared();  // throws when not even silence can be had

  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;

  double SecondsOf(const Mix_Chunk& chunk) const;
  int Play(Mix_Chunk& chunk, bool loop);         // returns its channel, or -1 when all are busy
  void Stop(int channel, const Mix_Chunk& chunk);  // unless the channel plays something else by now

 private:
  AudioDevice();
  double bytesPerSecond_ = 0;
};
