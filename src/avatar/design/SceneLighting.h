#pragma once
#include <array>
#include <map>

#include "engine/data/Material.h"
#include "engine/graphics/Light.h"
#include "engine/scene/Object.h"

// Dims the lights below an object together.
class IntensityMultiplier : public Component {
 public:
  Ref<Object> LightGroup;
  float Multiplier = 1;
  void SetMultiplier();  // of what each light had at the start
  void OnStart() override;

 private:
  std::vector<std::pair<Ref<Light>, float>> lights_;
};

// Sets all spots below its object alike.
struct LightHarnessTweaker : Component {
  float SpotIntensity = 1, SpotAngle = 30;
  void Validate();
};

// Gives the avatar the shaders of one way of rendering, now and for all that is imported later, and the light from all around that
// goes with it. None is how the game shows her; LightWeight does without anything that shines through; Custom has soft edges.
class PipelineSwitcher : public Component {
 public:
  enum class PipelineType { Undefined = -1, None, LightWeight, Custom };
  using Shaders = std::array<const Shader*, 7>;  // by OZUMaterialType

  Ref<Object> AvatarRoot;
  std::array<Shaders, 3> PipelineShaders = HouseShaders();  // by PipelineType; what is missing stays as it is
  static std::array<Shaders, 3> HouseShaders();
  PipelineType GetPipeline() const { return type_; }
  void UpdatePipeline(PipelineType type);
  void OnDestroyed() override;  // all is as before

 private:
  PipelineType type_ = PipelineType::Undefined;
  std::map<std::shared_ptr<Material>, const Shader*> before_;
};

// Renders in another way from when it is switched on, through the switcher on its object.
struct RenderPipelineEnabler : Component {
  PipelineSwitcher::PipelineType Pipeline = PipelineSwitcher::PipelineType::Custom;
  bool EnablePipeline = true;  // false: back to how the game does it
  void OnEnabled() override;
};
