#pragma once
#include "engine/data/Mesh.h"
#include "formats/kru/BlockResource.h"

namespace Tovani::Kru {

// The surface of a visible object as a file holds it.
class MeshBlock final : public BlockOf<MeshBlock, TYPE_MESH> {
 public:
  static constexpr int MaxBone = 4;  // that move one vertex

  std::vector<Vec3> vertexArray, normalArray;
  std::vector<Vec2> uvArray, uv2Array;
  std::vector<int> tris;  // three vertices for each triangle
  std::uint16_t skinBindID = NoBlockId;
  std::vector<BoneWeight> boneWeightArray;
  std::vector<Vec4> tangentArray;          // computed, not stored
  std::shared_ptr<const Merging> merging;  // the same
  std::shared_ptr<const Trimmings> trimmings;
  bool bUVOverflow = false;

  // The direction in which the texture runs at each vertex; w is -1 where it is mirrored. Throws when a triangle names a
  // vertex that lacks something.
  static std::vector<Vec4> CalculateMeshTangents(const std::vector<Vec3>& vertices, const std::vector<int>& triangles,
                                                 const std::vector<Vec3>& normals, const std::vector<Vec2>& uv);
  void VerifyUVBounds();  // sets bUVOverflow when a texture coordinate lies outside the texture

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;
  void DeserializeVertexWeightArray(BinaryReader& reader);
  void SerializeVertexWeightArray(BinaryWriter& writer) const;
};

}  // namespace Tovani::Kru
