#include "avatar/ReadyToShow.h"

#include "avatar/CharacterManager.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Figures.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SurfaceRenderer.h"
#include "engine/loop/Steps.h"
#include "engine/ui/Screen.h"

Routine MakeReadyToShow(Ref<kivCharacter> figure, std::chrono::milliseconds inEachFrame) {
  std::vector<std::function<void()>> steps;
  for (const auto& surface : figure->Owner().GetAllInChildren<SurfaceRenderer>())
    steps.push_back([surface] {
      const auto rig = CharacterManager::Instance()->OrthographicCameraSetup;
      if (!surface || !rig) return;  // she has taken it off
      const Vec2 screen = Screen::Size();
      Renderer::Current().Prepare(Figures::Only(*surface, *rig->Camera, {0, 0, screen.x, screen.y}));
    });
  return TakeSteps(std::move(steps), inEachFrame);
}
