#pragma once
#include "events/chest/TreasureChestController.h"

// For developers, in a scene with a chest: A does a task, R begins the day anew, and the log tells what the chest says.
class TreasureChestTestScript : public Component {
 public:
  void OnCreated() override;
  void OnFrame() override;
};
