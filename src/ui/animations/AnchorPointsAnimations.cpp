#include "ui/animations/AnchorPointsAnimations.h"

Routine AnchorPointsAnimations::Animate() {
  Place(properties.startValue.Flat());
  co_await WaitForDelay();
  bool more = points.size() > 1;
  while (more) {
    co_await GoThrough();
    more = loop && IsEnabled();
  }
  TellEnd();
}

Routine AnchorPointsAnimations::GoThrough() {
  for (next_ = 1; next_ < points.size(); ++next_) {
    co_await OneRound();
    co_await Seconds(delayBetweenPoints);
    Place(points[next_]);
  }
}

void AnchorPointsAnimations::Show(const Moment& moment) {
  Place(OverLerp::Lerp(moment.On(properties.bounceCurve), Vec3(points[next_ - 1]), Vec3(points[next_])).Flat());
}
