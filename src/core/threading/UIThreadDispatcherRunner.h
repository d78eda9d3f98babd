#pragma once
#include "engine/scene/Component.h"

// Drives the dispatcher once a frame. The first thing in each scene: whoever needs the dispatcher needs this before.
class UIThreadDispatcherRunner : public Component {
 public:
  bool UseDispatchThreshold = true;
  float DispatchThreshold = 0.05f;
  int YieldSliceCount = 5;
  struct Fields : FieldList<&UIThreadDispatcherRunner::UseDispatchThreshold, &UIThreadDispatcherRunner::DispatchThreshold,
                            &UIThreadDispatcherRunner::YieldSliceCount> {};

  void OnCreated() override;
  void OnFrame() override;
  void OnPaused(bool paused) override;
  void OnDestroyed() override;

 private:
  bool SkipsFrame();

  bool pauseUpdate_ = false;
  int skipped_ = 0;
};
