#include "events/chest/TreasureChestTestScript.h"

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/LayoutType.h"

using namespace TreasureChest;

static const Registered<TreasureChestTestScript> registered;

void TreasureChestTestScript::OnCreated() {
  TreasureChestController& chest = *TreasureChestController::Instance();
  const auto print = [this](Signal<TreasureStatus>& event, const char* what) {
    event.Connect(this, [what](const TreasureStatus& status) { LogInfo(what + status.ToString()); });
  };
  print(chest.onCrownChestTapped, "Chest Tapped ");
  print(chest.onCrownChestReady, "Reward Reached ");
  print(chest.onCrownsUpdated, "Values Updated ");
}

void TreasureChestTestScript::OnFrame() {
  const Input& keys = Engine::Instance().Input();
  if (keys.WasReleased(Key('a'))) TreasureChestController::Instance()->AddTaskCompletion();
  if (keys.WasReleased(Key('r'))) TreasureChestController::Instance()->ResetSaveState();
}
