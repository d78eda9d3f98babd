#include "avatar/ReadyToShow.h"

#include <chrono>

#include "avatar/CharacterManager.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Figures.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SurfaceRenderer.h"
#include "engine/ui/Screen.h"

namespace {

using Clock = std::chrono::steady_clock;
constexpr std::chrono::milliseconds PartOfFrame(2);

}  // namespace

Routine MakeReadyToShow(Ref<kivCharacter> figure) {
  auto start = Clock::now();
  const auto surfaces = figure->Owner().GetAllInChildren<SurfaceRenderer>();
  for (const auto& surface : surfaces) {
    const auto rig = CharacterManager::Instance()->OrthographicCameraSetup;
    if (!surface || !rig) continue;  // she has taken it off
    const Vec2 screen = Screen::Size();
    const DrawnFigures alone = Figures::Only(*surface, *rig->Camera, {0, 0, screen.x, screen.y});
    Renderer::Current().Prepare(alone);
    if (Clock::now() - start < PartOfFrame) continue;
    co_await EndOfFrame();
    start = Clock::now();
  }
}
