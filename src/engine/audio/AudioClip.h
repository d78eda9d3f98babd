#pragma once
#include <filesystem>
#include <memory>

// A sound, ready to be played.
class AudioClip {
 public:
  // WAV, OGG and what else the mixer reads. Null, with a line in the log, when the file is none of these. On any thread.
  static std::shared_ptr<AudioClip> Load(const std::filesystem::path& file);
  // For long ones: they are read while they play, and take no memory. The latest to start plays alone.
  static std::shared_ptr<AudioClip> LoadMusic(const std::filesystem::path& file);

  virtual ~AudioClip() = default;  // ends where it still plays
  AudioClip(const AudioClip&) = delete;

  double Seconds() const { return seconds_; }

 protected:
  explicit AudioClip(double seconds) : seconds_(seconds) {}

 private:
  friend class AudioSource;
  virtual int Play(bool loop) = 0;     // returns its channel, or -1 when all are busy
  virtual void Stop(int channel) = 0;  // unless the channel plays something else by now

  const double seconds_;
};
