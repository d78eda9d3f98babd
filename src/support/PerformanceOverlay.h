#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Text.h"

// How fast the game draws and how much memory it holds, above all screens. Only a developer's build has it.
class PerformanceOverlay : public Component {
 public:
  Ref<Object> Plate;
  Ref<::Text> Pace;
  struct Fields : FieldList<&PerformanceOverlay::Plate, &PerformanceOverlay::Pace> {};

  void OnFrame() override;

 private:
  void ShowPace();

  int frames_ = 0;
  float seconds_ = 0, longest_ = 0;
};
