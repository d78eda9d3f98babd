#include "engine/ui/ParticleAttractor.h"

#include <algorithm>

#include "engine/loop/Engine.h"
#include "engine/ui/UiParticles.h"

void ParticleAttractor::OnCreated() {
  if (!Source) Source = Owner().GetInParents<UiParticles>();
}

void ParticleAttractor::OnEnabled() {
  if (Source) Source->isAttracted_ = true;
}

void ParticleAttractor::OnDisabled() {
  if (Source) Source->isAttracted_ = false;
}

// Particles speed up on their way and arrive when their life ends.
void ParticleAttractor::OnLateFrame() {
  if (!Source) return;
  const Vec2 goal = Source->Owner().WorldToLocal().Point(Owner().Position()).Flat();
  const float seconds = Engine::Instance().Time.delta, life = Source->StartLifetime;
  for (auto& one : Source->flying_) {
    if (one.age < Delay * life) continue;
    const float left = std::max(life - one.age, 0.f);
    one.at = Lerp(one.at, goal, std::min(1.f, 2 * seconds / (left + seconds)));
  }
  const auto arrived = std::erase_if(Source->flying_, [&](const auto& one) { return one.age >= life; });
  const Ref<ParticleAttractor> self(this);  // the last arrival may end the whole effect
  for (std::size_t i = 0; i < arrived && self; ++i) Attracted.Emit();
}
