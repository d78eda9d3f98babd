#pragma once
#include "core/extensions/Random.h"
#include "engine/data/Mesh.h"

// Changes all vertices of a mesh, or all its normals.
namespace MeshExtensions {

inline void Scale(Mesh& mesh, Vec3 by) {
  std::vector<Vec3> vertices = mesh.Vertices();
  for (Vec3& vertex : vertices) vertex = vertex * by;
  mesh.SetVertices(std::move(vertices));
  mesh.RecalculateBounds();
}
inline void Scale(Mesh& mesh, float by) { Scale(mesh, {by, by, by}); }

// Each vertex moves outwards, by chance. One without a normal stays.
inline void Deform(Mesh& mesh, float scale) {
  std::vector<Vec3> vertices = mesh.Vertices();
  for (std::size_t i = 0; i < mesh.Normals().size(); ++i) vertices[i] += mesh.Normals()[i] * (Random::Value() * scale);
  mesh.SetVertices(std::move(vertices));
  mesh.RecalculateBounds();
}

inline void FlipNormals(Mesh& mesh) {
  std::vector<Vec3> normals = mesh.Normals();
  for (Vec3& normal : normals) normal = -normal;
  mesh.SetNormals(std::move(normals));
}

}  // namespace MeshExtensions
