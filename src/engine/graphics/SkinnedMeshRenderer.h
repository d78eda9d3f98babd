#pragma once
#include "engine/graphics/SurfaceRenderer.h"

// Shows a mesh that follows the bones of a skeleton, which may be that of another asset.
class SkinnedMeshRenderer : public SurfaceRenderer {
 public:
  std::shared_ptr<Mesh> SharedMesh;
  std::vector<Ref<Object>> Bones;  // in the order of the mesh's bind poses. A missing one leaves its vertices at rest
  struct Fields : JoinedFields<SurfaceRenderer::Fields, FieldList<&SkinnedMeshRenderer::SharedMesh, &SkinnedMeshRenderer::Bones>> {};

  std::shared_ptr<Mesh> MeshAtRest() const override { return IsLive(SharedMesh) ? SharedMesh : nullptr; }
  std::span<const Ref<Object>> BonesOfMesh() const override { return Bones; }
  std::shared_ptr<Mesh> ShownMesh() const override;  // a mesh of its own in the bones' present pose
};
