#pragma once
#include <vector>

#include "engine/graphics/DrawnFigures.h"

class Camera;
class SurfaceRenderer;

// All surfaces of the running engine that can be seen.
class Figures {
 public:
  // In drawing order, for an area of the screen or of a picture.
  DrawnFigures SeenBy(const Camera& camera, const Rect& area) const;

 private:
  friend SurfaceRenderer;
  void Add(const SurfaceRenderer& surface) { surfaces_.push_back(&surface); }
  void Remove(const SurfaceRenderer& surface) { std::erase(surfaces_, &surface); }

  std::vector<const SurfaceRenderer*> surfaces_;
};
