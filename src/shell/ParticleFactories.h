#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/UiParticles.h"
#include "ui/GenericFactory.h"

// Pools of short effects by name, for whoever plays many of them at once.
class ParticleFactories : public Component {
 public:
  struct ParticleTemplate {
    std::string name;
    int poolSize = 15;
    Ref<UiParticles> particles;
    struct Fields : FieldList<&ParticleTemplate::name, &ParticleTemplate::poolSize, &ParticleTemplate::particles> {};
  };
  std::vector<ParticleTemplate> templates;
  struct Fields : FieldList<&ParticleFactories::templates> {};

  void CreateFactories();  // before anything else

  virtual Ref<UiParticles> Get(std::string_view name);
  virtual Ref<UiParticles> Get(std::string_view name, float returnDelay);  // it goes back by itself after so many seconds
  virtual void Return(const Ref<UiParticles>& instance);                   // to the pool that it came from
  virtual void Return(std::string_view name, const Ref<UiParticles>& instance);
  virtual void ResetPools();  // takes all back, in use or not

 private:
  GenericFactory<UiParticles>& Factory(std::string_view name);

  std::map<std::string, GenericFactory<UiParticles>, std::less<>> factories_;
};
