#pragma once
#include <functional>

#include "engine/loop/Tween.h"

class DressupBackgroundView;

// She as the player handles her: a finger turns her, and near by it moves her up and down. What is behind her comes along.
class FigureInHand : public Mortal {
 public:
  void Hold(const Ref<DressupBackgroundView>& backdrop, bool canOnlyTurn = false);
  void SetZoomLevel(int level, std::function<void()> onArrived = {});
  void Approach() { Zoom((zoomLevel_ + 1) % 3); }

  std::function<void(int level)> Zoom = [this](int level) { SetZoomLevel(level); };  // for screens that keep the level themselves
  bool IsPosing = false;  // for a photo: no finger moves her up or down

 private:
  void Pan(int step);
  void Turn(float degrees, float seconds);

  Ref<DressupBackgroundView> backdrop_;
  int zoomLevel_ = 0, panLevel_ = 0;
  Tween turning_;
};
