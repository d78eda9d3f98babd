#pragma once
#include <array>

#include "engine/data/Shader.h"
#include "engine/scene/Object.h"

// Settings of a scene for whoever looks after its light. The game's own figures are lit by their shaders.

struct Light : Component {
  enum class Type { Spot, Directional, Point };
  Type Kind = Type::Spot;
  float Intensity = 1, SpotAngle = 30;  // degrees
};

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

// Gives the avatar the shaders of one way of rendering, now and for all that is imported later.
class PipelineSwitcher : public Component {
 public:
  enum class PipelineType { Undefined = -1, None, LightWeight, Custom };
  using Shaders = std::array<const Shader*, 7>;  // by OZUMaterialType

  Ref<Object> AvatarRoot;
  std::array<Shaders, 3> PipelineShaders{};  // by PipelineType; what is missing stays as it is
  PipelineType GetPipeline() const { return type_; }
  void UpdatePipeline(PipelineType type);

 private:
  PipelineType type_ = PipelineType::Undefined;
};
