#pragma once
#include <map>
#include <span>
#include <tuple>

#include "engine/graphics/HungVertices.h"

// The driver's copies of meshes. A copy follows its mesh's changes and goes when the mesh does.
class MeshStore {
 public:
  MeshStore() = default;
  ~MeshStore();
  MeshStore(const MeshStore&) = delete;

  // Makes it what is drawn next, moved by its places; uploads it when it is new or has changed. The number of its triangles' corners.
  // Of a mesh that is small there are fewer.
  int Bind(const DrawnSurface& surface, std::span<const BonePlace> places, float pixelsPerUnit);
  // Around the vertices that hang on each of its places, before these move them. None unless it was uploaded as it is here.
  std::span<const Bounds> PartsOf(const DrawnSurface& surface) const;
  void ReleaseUnused();  // once a frame
  std::size_t Count() const { return copies_.size(); }

 private:
  struct Copy {
    std::weak_ptr<const Mesh> mesh;
    int version = -1, corners = 0;
    unsigned layout = 0, vertices = 0, moved = 0, indices = 0;
    HungVertices hung;
    std::vector<Bounds> parts;
  };
  static void Upload(const DrawnSurface& surface, int level, Copy& copy);
  static void Delete(const Copy& copy);

  std::map<std::tuple<const Mesh*, int, int>, Copy> copies_;  // of each sub-mesh, at each level of its merging
};
