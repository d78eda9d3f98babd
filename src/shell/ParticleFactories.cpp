#include "shell/ParticleFactories.h"

#include "base/Require.h"
#include "engine/ui/LayoutType.h"

static const Registered<ParticleFactories> registered;

void ParticleFactories::CreateFactories() {
  factories_.clear();
  for (const ParticleTemplate& one : templates) {
    if (!one.particles) continue;
    const bool isNew = factories_.emplace(one.name, GenericFactory<UiParticles>(one.particles, Owner(), one.poolSize)).second;
    Require(isNew, "every effect has a name of its own");
  }
}

GenericFactory<UiParticles>& ParticleFactories::Factory(std::string_view name) {
  const auto found = factories_.find(name);
  Require(found != factories_.end(), "there is an effect of that name");
  return found->second;
}

Ref<UiParticles> ParticleFactories::Get(std::string_view name) { return Factory(name).Get(); }

Ref<UiParticles> ParticleFactories::Get(std::string_view name, float returnDelay) {
  const Ref<UiParticles> instance = Get(name);
  StartRoutine([this, name = std::string(name), returnDelay, instance]() -> Routine {
    co_await Seconds(returnDelay);
    Return(name, instance);
  });
  return instance;
}

void ParticleFactories::Return(const Ref<UiParticles>& instance) {
  for (auto& [name, factory] : factories_)
    if (factory.HasItem(instance)) factory.Return(instance);
}

void ParticleFactories::Return(std::string_view name, const Ref<UiParticles>& instance) { Factory(name).Return(instance); }

void ParticleFactories::ResetPools() {
  for (auto& [name, factory] : factories_) factory.Reset();
}
