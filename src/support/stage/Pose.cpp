#include "avatar/kivCharacter.h"
#include "support/StageView.h"

static const StageAction stop("Pose: stop", [](StageView& stage) {
  stage.Figure().PauseAnimation();
  stage.Measure(0, [&stage](float part) { stage.Figure().SetAnimationTime(100 * part); });
  stage.Say("The slider goes through her pose.");
});
static const StageAction goOn("Pose: go on", [](StageView& stage) { stage.Figure().ResumeAnimation(); });
