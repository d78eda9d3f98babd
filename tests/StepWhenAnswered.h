#pragma once
#include <chrono>
#include <thread>

#include "engine/http/HttpTransfer.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"

// A frame of so many seconds. Before it the game's clock stands still until servers have answered and workers are done, so that an evening
// takes the same course however busy the machine is.
inline void StepWhenAnswered(Engine& engine, float seconds) {
  for (TaskPool::Shared().Drain(); HttpTransfer::Living > 0; TaskPool::Shared().Drain()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    engine.Step(0);
  }
  engine.Step(seconds);
}
