#include "engine/loop/Ease.h"

#include <cmath>

namespace {

float OutBounce(float t) {
  constexpr float steep = 7.5625f, span = 2.75f;
  if (t < 1 / span) return steep * t * t;
  if (t < 2 / span) return t -= 1.5f / span, steep * t * t + 0.75f;
  if (t < 2.5f / span) return t -= 2.25f / span, steep * t * t + 0.9375f;
  return t -= 2.625f / span, steep * t * t + 0.984375f;
}

// The second half mirrors the first.
template <class In>
float BothWays(float t, In in) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

}  // namespace

float Eased(Ease ease, float t) {
  switch (ease) {
    case Ease::Linear: return t;
    case Ease::InQuad: return t * t;
    case Ease::OutQuad: return t * (2 - t);
    case Ease::InOutQuad: return BothWays(t, [](float s) { return s * s; });
    case Ease::InOutQuart: return BothWays(t, [](float s) { return s * s * s * s; });
    case Ease::OutCirc: return std::sqrt(1 - (t - 1) * (t - 1));
    case Ease::InOutCirc: return BothWays(t, [](float s) { return 1 - std::sqrt(1 - s * s); });
    case Ease::OutBack: return 1 + 2.70158f * std::pow(t - 1, 3.f) + 1.70158f * (t - 1) * (t - 1);
    case Ease::InBounce: return 1 - OutBounce(1 - t);
    case Ease::OutBounce: return OutBounce(t);
  }
  return t;
}

float Punch(float t, int vibrato, float elasticity) {
  if (t >= 1) return 0;
  const float swing = std::sin(t * float(vibrato) * 3.14159265f) * (1 - t);
  return swing < 0 ? swing * elasticity : swing;
}
