#pragma once
#include "engine/graphics/SurfaceRenderer.h"

// Holds the mesh that the renderer on the same object shows.
class MeshFilter : public Component {
 public:
  std::shared_ptr<Mesh> SharedMesh;
  struct Fields : FieldList<&MeshFilter::SharedMesh> {};
};

// Shows a mesh that keeps its shape.
class MeshRenderer : public SurfaceRenderer {
 public:
  std::shared_ptr<Mesh> MeshAtRest() const override {
    const auto filter = Get<MeshFilter>();
    return filter && IsLive(filter->SharedMesh) ? filter->SharedMesh : nullptr;
  }
};
