#pragma once
#include "engine/loop/Engine.h"

// Runs routines that belong to no object of their own, once a frame.
class RoutineScheduler : public Component {
 public:
  static Ref<RoutineScheduler> Instance() {  // made on demand
    if (auto found = Engine::Instance().Find<RoutineScheduler>()) return found;
    return &Engine::Instance().Scene().AddChild("CustomScheduler").Add<RoutineScheduler>();
  }
  void AddRoutine(Routine routine) { StartRoutine(std::move(routine)); }
};

struct RoutineRunner {
  static void Run(Routine routine) { RoutineScheduler::Instance()->AddRoutine(std::move(routine)); }
};
