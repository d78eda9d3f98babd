#include "events/wheel/SpinWheelService.h"
#include "events/wheel/SpinWheelTool.h"
#include "support/StageView.h"

static const StageAction draws("A thousand free spins", [](StageView& stage) {
  SpinWheelTool::GenerateSimulatedSpinJson(SpinWheelService::FreeTier, 1000);
  stage.Say("What they won stands in Generated/SpinWheel, below the player's files.");
});
