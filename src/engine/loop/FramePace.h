#pragma once
#include <chrono>

#include "engine/loop/MainThread.h"

// Keeps frames from coming faster than that, on displays that don't hold them back.
class FramePace {
 public:
  explicit FramePace(float secondsPerFrame)
      : length_(std::chrono::duration_cast<Clock::duration>(std::chrono::duration<float>(secondsPerFrame))) {}

  // Until the next frame is due; not at all when this one took too long. Runs at once what other threads bring meanwhile, since
  // a download in five steps would take as many frames.
  template <class Run>
  void Wait(Run run) {
    next_ = std::max(next_ + length_, Clock::now());
    while (MainThread::WaitForWork(next_) && Clock::now() < next_) run();
  }

 private:
  using Clock = std::chrono::steady_clock;
  const Clock::duration length_;
  Clock::time_point next_ = Clock::now();
};
