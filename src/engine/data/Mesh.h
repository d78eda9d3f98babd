#pragma once
#include <array>
#include <span>
#include <string_view>
#include <vector>

#include "engine/data/Bounds.h"
#include "engine/data/Merging.h"
#include "engine/data/Resource.h"
#include "engine/data/Trimmings.h"

// Which bones move a vertex, and how much of the movement each of them has. A weight of 0 doesn't count.
struct BoneWeight {
  std::array<int, 4> bones{};
  std::array<float, 4> weights{};
  friend constexpr bool operator==(const BoneWeight&, const BoneWeight&) = default;
};

// The surface of a thing: its vertices and what is known of each, and the triangles between them. All of it stays
// readable. What would leave the mesh inconsistent is refused with a line in the log, since meshes come from files.
class Mesh : public Resource {
 public:
  static constexpr int UvSets = 3;

  // Another number of vertices drops what was known of the old ones. False when triangles need more vertices.
  bool SetVertices(std::vector<Vec3> vertices);
  const std::vector<Vec3>& Vertices() const { return vertices_; }

  // One value for each vertex, or none at all.
  bool SetNormals(std::vector<Vec3> normals) { return Set(normals_, std::move(normals), "normals"); }
  bool SetTangents(std::vector<Vec4> tangents) { return Set(tangents_, std::move(tangents), "tangents"); }  // w is 1 or -1
  bool SetUvs(int set, std::vector<Vec2> uvs) { return Set(uvs_.at(std::size_t(set)), std::move(uvs), "texture coordinates"); }
  bool SetColors(std::vector<Color> colors) { return Set(colors_, std::move(colors), "colours"); }
  bool SetBoneWeights(std::vector<BoneWeight> weights) { return Set(boneWeights_, std::move(weights), "bone weights"); }
  const std::vector<Vec3>& Normals() const { return normals_; }
  const std::vector<Vec4>& Tangents() const { return tangents_; }
  const std::vector<Vec2>& Uvs(int set = 0) const { return uvs_.at(std::size_t(set)); }
  const std::vector<Color>& Colors() const { return colors_; }
  const std::vector<BoneWeight>& BoneWeights() const { return boneWeights_; }

  // Brings a vertex from the mesh into its bone's own space; one for each bone.
  void SetBindPoses(std::vector<Matrix4> poses);
  const std::vector<Matrix4>& BindPoses() const { return bindPoses_; }

  // Three vertices each. False when one of them doesn't exist or a triangle is incomplete.
  bool SetTriangles(std::vector<int> triangles, int subMesh = 0);
  const std::vector<int>& Triangles(int subMesh) const { return subMeshes_.at(std::size_t(subMesh)); }
  std::vector<int> Triangles() const;  // of all sub-meshes
  int SubMeshCount() const { return int(subMeshes_.size()); }
  void SetSubMeshCount(int count);

  // Tells how to draw it with fewer triangles where it is small. Goes when the number of vertices changes.
  void SetMerging(std::shared_ptr<const ::Merging> merging) { merging_ = std::move(merging); }
  const std::shared_ptr<const ::Merging>& Merging() const { return merging_; }

  // What lies on its cloth. Goes as well.
  void SetTrimmings(std::shared_ptr<const ::Trimmings> trimmings) { trimmings_ = std::move(trimmings); }
  const std::shared_ptr<const ::Trimmings>& Trimmings() const { return trimmings_; }

  void RecalculateBounds() { bounds_ = Bounds::Of(vertices_); }
  const ::Bounds& Bounds() const { return bounds_; }

  void Clear();  // keeps the name
  std::shared_ptr<Mesh> Copy() const { return std::make_shared<Mesh>(*this); }
  int Version() const { return version_; }  // grows with every change: the renderer uploads anew

 private:
  void Free() override { Clear(); }
  template <class T>
  bool Set(std::vector<T>& values, std::vector<T>&& given, std::string_view what) {
    if (!Fits(given.size(), what)) return false;
    values = std::move(given);
    ++version_;
    return true;
  }
  bool Fits(std::size_t count, std::string_view what) const;

  std::vector<Vec3> vertices_, normals_;
  std::vector<Vec4> tangents_;
  std::array<std::vector<Vec2>, UvSets> uvs_;
  std::vector<Color> colors_;
  std::vector<BoneWeight> boneWeights_;
  std::vector<Matrix4> bindPoses_;
  std::vector<std::vector<int>> subMeshes_{1};
  std::shared_ptr<const ::Merging> merging_;
  std::shared_ptr<const ::Trimmings> trimmings_;
  ::Bounds bounds_;
  int version_ = 0;
};
