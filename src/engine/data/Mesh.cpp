#include "engine/data/Mesh.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Log.h"
#include "base/Require.h"

bool Mesh::SetVertices(std::vector<Vec3> vertices) {
  for (const auto& triangles : subMeshes_)
    if (std::ranges::any_of(triangles, [&](int i) { return std::size_t(i) >= vertices.size(); })) {
      LogWarning(Format("{0} vertices are too few for the triangles of {1}", vertices.size(), Name));
      return false;
    }
  if (vertices.size() != vertices_.size()) {
    normals_.clear();
    tangents_.clear();
    for (auto& uvs : uvs_) uvs.clear();
    colors_.clear();
    boneWeights_.clear();
    merging_ = nullptr;
    trimmings_ = nullptr;
  }
  vertices_ = std::move(vertices);
  ++version_;
  return true;
}

bool Mesh::Fits(std::size_t count, std::string_view what) const {
  if (count == 0 || count == vertices_.size()) return true;
  LogWarning(Format("{0} {1} don't fit the {2} vertices of {3}", count, what, vertices_.size(), Name));
  return false;
}

void Mesh::SetBindPoses(std::vector<Matrix4> poses) {
  bindPoses_ = std::move(poses);
  ++version_;
}

bool Mesh::SetTriangles(std::vector<int> triangles, int subMesh) {
  const auto exists = [&](int i) { return i >= 0 && std::size_t(i) < vertices_.size(); };
  if (triangles.size() % 3 != 0 || !std::ranges::all_of(triangles, exists)) {
    LogWarning(Format("the triangles of {0} are incomplete or use vertices that it doesn't have", Name));
    return false;
  }
  subMeshes_.at(std::size_t(subMesh)) = std::move(triangles);
  ++version_;
  return true;
}

std::vector<int> Mesh::Triangles() const {
  std::vector<int> all;
  for (const auto& triangles : subMeshes_) all.insert(all.end(), triangles.begin(), triangles.end());
  return all;
}

void Mesh::SetSubMeshCount(int count) {
  Require(count > 0, "a mesh has at least one sub-mesh");
  subMeshes_.resize(std::size_t(count));
  ++version_;
}

void Mesh::Clear() {
  Mesh empty;
  empty.Name = Name;
  empty.version_ = version_ + 1;
  *this = empty;
}
