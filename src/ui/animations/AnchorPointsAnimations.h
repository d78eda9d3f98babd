#pragma once
#include <vector>

#include "ui/animations/Vector3Animation.h"

// Takes a widget from point to point, with a rest at each.
class AnchorPointsAnimations : public Vector3Animation {
 public:
  std::vector<Vec2> points;
  float delayBetweenPoints = 0;  // in seconds
  struct Fields : JoinedFields<Vector3Animation::Fields, FieldList<&AnchorPointsAnimations::points,
                                                                   &AnchorPointsAnimations::delayBetweenPoints>> {};

  Routine Animate() override;

 private:
  Routine GoThrough();
  void Show(const Moment& moment) override;
  void Place(Vec2 at) { target->UiRect().AnchoredPosition = at; }

  std::size_t next_ = 1;  // the point that it is on its way to
};
