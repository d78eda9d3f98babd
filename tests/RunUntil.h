#pragma once
#include <functional>
#include <thread>

#include "engine/loop/Engine.h"

// Runs frames of so many seconds, with a pause for servers and other threads after each, until it is so. False when that takes too long.
inline bool RunUntil(Engine& engine, const std::function<bool()>& isSo, float frame = .001f) {
  for (int i = 0; i < 10'000 && !isSo(); ++i) {
    engine.Step(frame);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return isSo();
}
