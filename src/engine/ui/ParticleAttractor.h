#pragma once
#include "base/Signal.h"
#include "engine/ui/UiParticles.h"

// Draws the particles of an emitter to its own place and counts them in.
class ParticleAttractor : public Component {
 public:
  using IsWidget = void;
  Ref<UiParticles> Source;  // none: the emitter above it, as the template has it
  float Delay = 0.3f;       // of a particle's life that passes before it is drawn
  struct Fields : FieldList<&ParticleAttractor::Source, &ParticleAttractor::Delay> {};

  Signal<> Attracted;  // once for each particle that arrives

  void Furnish() {}
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateFrame() override;
};
