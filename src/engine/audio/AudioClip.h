#pragma once
#include <filesystem>
#include <memory>

class AudioDevice;
struct Mix_Chunk;

// A sound in memory, ready to be played.
class AudioClip {
 public:
  // WAV, OGG and what else the mixer reads. Null, with a line in the log, when the file is none of these. On any thread.
  static std::shared_ptr<AudioClip> Load(const std::filesystem::path& file);

  ~AudioClip();  // ends where it still plays
  AudioClip(const AudioClip&) = delete;

  double Seconds() const { return seconds_; }

 private:
  friend class AudioSource;
  AudioClip(std::shared_ptr<AudioDevice> device, Mix_Chunk& chunk);

  const std::shared_ptr<AudioDevice> device_;
  Mix_Chunk& chunk_;
  const double seconds_;
};
