#pragma once
#include <vector>

#include "engine/graphics/DrawnFigures.h"

class Camera;
class Light;
class SurfaceRenderer;

// All surfaces of the running engine that can be seen, and what lights them.
class Figures {
 public:
  float AmbientIntensity = 1;  // of the light from all around
  // Whether normal maps give them a relief. None leaves it out only where a processor would have to draw it.
  std::optional<bool> HasRelief;
  // In drawing order, for an area of the screen or of a picture.
  DrawnFigures SeenBy(const Camera& camera, const Rect& area) const;
  // One of them alone, also while it is switched off.
  static DrawnFigures Only(const SurfaceRenderer& surface, const Camera& camera, const Rect& area);

 private:
  friend Light;
  friend SurfaceRenderer;
  void Add(const SurfaceRenderer& surface) { surfaces_.push_back(&surface); }
  void Remove(const SurfaceRenderer& surface) { std::erase(surfaces_, &surface); }
  void Add(const Light& light) { lights_.push_back(&light); }
  void Remove(const Light& light) { std::erase(lights_, &light); }
  std::optional<DrawnLights> LightsBefore(const Camera& camera) const;

  std::vector<const SurfaceRenderer*> surfaces_;
  std::vector<const Light*> lights_;
};
