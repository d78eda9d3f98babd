#pragma once
#include <chrono>
#include <thread>

// Keeps frames from coming faster than that, on displays that don't hold them back.
class FramePace {
 public:
  explicit FramePace(float secondsPerFrame) : length_(std::chrono::duration_cast<Clock::duration>(std::chrono::duration<float>(secondsPerFrame))) {}

  void Wait() {  // until the next frame is due; not at all when this one took too long
    next_ = std::max(next_ + length_, Clock::now());
    std::this_thread::sleep_until(next_);
  }

 private:
  using Clock = std::chrono::steady_clock;
  const Clock::duration length_;
  Clock::time_point next_ = Clock::now();
};
