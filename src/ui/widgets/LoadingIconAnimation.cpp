#include "ui/widgets/LoadingIconAnimation.h"

#include <cmath>

#include "engine/loop/Engine.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/LayoutType.h"

static const Registered<LoadingIconAnimation> registered;

void LoadingIconAnimation::Furnish() {
  loadingIcon = &furniture::Box(Owner(), "loadingIcon", "ring");
  loadingIcon->FillWay = Fill::Way::Radial;
  loadingIcon->FillStart = Side::Top;
  loadingIcon->RaycastTarget = false;  // what it lies on can be tapped
}

void LoadingIconAnimation::OnFrame() {
  t += Engine::Instance().Time.delta / animationDuration;
  const float round = std::fmod(t, 2.f);
  loadingIcon->FillAmount = animCurve.At(1 - std::abs(round - 1));
  loadingIcon->FillClockwise = round < 1;
}
