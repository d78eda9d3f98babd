#pragma once
#include "engine/data/Mesh.h"
#include "engine/scene/Object.h"
#include "formats/ozu/CoveredPoints.h"
#include "formats/ozu/Outline.h"

namespace Tovani::Ozu {

// Draws of a mesh only what can be seen: not the skin under a dress, nor a blouse under a coat.
class HiddenSkin {
 public:
  explicit HiddenSkin(std::shared_ptr<Mesh> mesh, const std::vector<Ref<Object>>& bones = {});

  // Leaves out the triangles whose corners all lie next to covered points.
  void Hide(const CoveredPoints& covered);
  // Draws in what is wider than the clothes worn over it, unless it is starched.
  void FitInto(const Outline& outer);

 private:
  std::shared_ptr<Mesh> mesh_;
  std::vector<int> triangles_, nearest_;  // all of the mesh, and the figure's point next to each vertex
  std::vector<Vec3> places_;              // of its vertices, with nothing over it
  std::vector<bool> isOnArm_;             // those that hang from one
  CoveredPoints covered_;                 // what it is made for now
  Outline outer_;
};

}  // namespace Tovani::Ozu
