#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Math.h"

namespace Tovani::Ozu {

using SharedVertices = std::shared_ptr<const std::vector<Vec3>>;  // those of a package are shared by all that was made from it

struct MorphTarget {
  SharedVertices Vertices;  // one for each vertex of the mesh
};

// One way to reshape a mesh, such as a wider nose: what the mesh looks like at certain points of the way, and how far it is.
struct MorphChannel {
  std::string Name;
  std::vector<float> TargetPercentages;  // where each target stands on the way
  std::vector<MorphTarget> Targets;
  float ParameterValue = 50;  // in percent
  float Tension = 0.5f;       // how much the way bends at its targets

  bool IsValid() const;  // whether the targets fit each other
  int TargetCount() const { return int(Targets.size()); }
  int VertexCount() const { return Targets.empty() || !Targets[0].Vertices ? 0 : int(Targets[0].Vertices->size()); }
  float GetTargetPercentage(int which) const;  // -1 is the first target; 0 for what isn't there
};

}  // namespace Tovani::Ozu
