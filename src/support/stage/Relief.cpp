#include "engine/graphics/Figures.h"
#include "engine/loop/Engine.h"
#include "support/StageView.h"

// Where a processor draws, it is seen here only.
static const StageAction action("Relief of her skin", [](StageView& stage) {
  auto& isShown = Engine::Instance().Figures().HasRelief;
  isShown = !isShown.value_or(false);
  stage.OnViewClosed += [](auto&) { Engine::Instance().Figures().HasRelief.reset(); };
  stage.Say(*isShown ? "Look at her lips and collarbones." : "Her skin is smooth.");
});
