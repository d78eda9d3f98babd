#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/data/Material.h"
#include "engine/data/Mesh.h"
#include "engine/scene/Copies.h"

// Who reshapes or covers a copy leaves the original alone.
inline void CopyValue(const std::shared_ptr<Mesh>& from, std::shared_ptr<Mesh>& to, const Copies&) {
  to = IsLive(from) ? from->Copy() : nullptr;
}

// Lets a mesh be seen at its object's place. This is what mesh renderers of all kinds know of the surface.
class SurfaceRenderer : public Component {
 public:
  std::vector<std::shared_ptr<Material>> SharedMaterials;  // one for each sub-mesh; other renderers may show the same ones
  PropertyBlock Overrides;                                 // count before what the materials say
  struct Fields : FieldList<&SurfaceRenderer::SharedMaterials, &SurfaceRenderer::Overrides> {};

  // The first material, to be changed for this renderer alone: a copy takes its place at the first call. None without one.
  std::shared_ptr<Material> OwnMaterial();

  virtual std::shared_ptr<Mesh> MeshAtRest() const = 0;  // shared with others; none when there is nothing to show
  virtual std::span<const Ref<Object>> BonesOfMesh() const { return {}; }  // in the order of its bind poses
  // As it stands now, in its object's space: for baking and measuring. Drawing moves the mesh at rest itself.
  virtual std::shared_ptr<Mesh> ShownMesh() const { return MeshAtRest(); }
  ::Bounds Bounds() const;                              // in the world

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  std::weak_ptr<Material> own_;
};
