#pragma once
#include "engine/loop/Tween.h"

class DressupBackgroundView;

// She as the player handles her: a finger turns her, and near by it moves her up and down. What is behind her comes along.
class FigureInHand : public Mortal {
 public:
  void Hold(const Ref<DressupBackgroundView>& backdrop);
  void SetZoomLevel(int level);
  void Approach() { SetZoomLevel((zoomLevel_ + 1) % 3); }

 private:
  void Pan(int step);
  void Turn(float degrees, float seconds);

  Ref<DressupBackgroundView> backdrop_;
  int zoomLevel_ = 0, panLevel_ = 0;
  Tween turning_;
};
