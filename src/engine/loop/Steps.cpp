#include "engine/loop/Steps.h"

Routine TakeSteps(std::vector<std::function<void()>> steps, std::chrono::milliseconds inEachFrame) {
  using Clock = std::chrono::steady_clock;
  auto start = Clock::now();
  for (const auto& step : steps) {
    step();
    if (Clock::now() - start < inEachFrame) continue;
    co_await EndOfFrame();
    start = Clock::now();
  }
}
