#pragma once
#include "engine/scene/Component.h"

// Shines on the figures of its scene, along its object's forward axis. The brightest spot or directional one is their key light
// and the next one fills its shadows, points light them from all around. What nobody adds shines as it does without any.
class Light : public Component {
 public:
  enum class Type { Spot, Directional, Point };
  Type Kind = Type::Spot;
  float Intensity = 1;   // 1 is as bright as without
  float SpotAngle = 30;  // degrees
  struct Fields : FieldList<&Light::Kind, &Light::Intensity, &Light::SpotAngle> {};

  void OnEnabled() override;
  void OnDisabled() override;
};
