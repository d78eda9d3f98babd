#pragma once
#include <memory>
#include <vector>

#include "engine/data/Material.h"
#include "engine/data/Mesh.h"
#include "engine/scene/Component.h"

// Lets a mesh be seen at its object's place. This is what mesh renderers of all kinds know of the surface.
class SurfaceRenderer : public Component {
 public:
  std::vector<std::shared_ptr<Material>> SharedMaterials;  // one for each sub-mesh; other renderers may show the same ones
  PropertyBlock Overrides;                                 // count before what the materials say
  struct Fields : FieldList<&SurfaceRenderer::SharedMaterials, &SurfaceRenderer::Overrides> {};

  // The first material, to be changed for this renderer alone: a copy takes its place at the first call. None without one.
  std::shared_ptr<Material> OwnMaterial();

  virtual std::shared_ptr<Mesh> ShownMesh() const = 0;  // as it stands now, in its object's space; none when there is nothing to show
  ::Bounds Bounds() const;                              // in the world

 private:
  std::weak_ptr<Material> own_;
};
