#include "support/PerformanceOverlay.h"

#include <unistd.h>

#include <cmath>
#include <fstream>

#include "engine/loop/Engine.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "shell/GameManager.h"
#include "startup/Entrance.h"

static const Registered<PerformanceOverlay> registered;

static const At<GameMoment::SceneIsMade> moment([] {
  if (GameManager::DebugMode) Templates::Find("PerformanceOverlay")->CopyTo(Engine::Instance().Scene());
});

namespace {

std::int64_t MegabytesInUse() {
  std::int64_t all = 0, inUse = 0;  // pages
  std::ifstream("/proc/self/statm") >> all >> inUse;
  return inUse * sysconf(_SC_PAGESIZE) >> 20;
}

}  // namespace

void PerformanceOverlay::OnFrame() {
  Plate->SetActive(GameManager::Instance()->ShowDebugUI);
  const float passed = Engine::Instance().Time.unscaledDelta;
  ++frames_, seconds_ += passed, longest_ = std::max(longest_, passed);
  if (seconds_ >= 1) ShowPace();
}

void PerformanceOverlay::ShowPace() {
  Pace->SetText(Format("{0} fps, longest {1} ms, {2} MB", std::lround(float(frames_) / seconds_), std::lround(longest_ * 1000),
                       MegabytesInUse()));
  frames_ = 0, seconds_ = longest_ = 0;
}
