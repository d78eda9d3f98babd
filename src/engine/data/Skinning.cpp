#include "engine/data/Skinning.h"

namespace {

// The weighted mean of what its bones do to a vertex. The weights of files don't always add up to 1.
Matrix4 MoveOf(const BoneWeight& weight, std::span<const Matrix4> moves) {
  Matrix4 sum{{}};
  float total = 0;
  for (std::size_t i = 0; i < weight.bones.size(); ++i) {
    const std::size_t bone = std::size_t(weight.bones[i]);  // a negative one is beyond the end too
    const Matrix4 move = bone < moves.size() ? moves[bone] : Matrix4();
    for (std::size_t k = 0; k < sum.m.size(); ++k) sum.m[k] += move.m[k] * weight.weights[i];
    total += weight.weights[i];
  }
  if (total <= 0) return {};
  for (float& part : sum.m) part /= total;
  return sum;
}

}  // namespace

std::shared_ptr<Mesh> Posed(const Mesh& mesh, std::span<const Matrix4> moves) {
  auto posed = mesh.Copy();
  auto vertices = mesh.Vertices();
  auto normals = mesh.Normals();
  auto tangents = mesh.Tangents();
  for (std::size_t i = 0; i < mesh.BoneWeights().size(); ++i) {
    const Matrix4 move = MoveOf(mesh.BoneWeights()[i], moves);
    vertices[i] = move.Point(vertices[i]);
    if (!normals.empty()) normals[i] = move.Direction(normals[i]).Normalized();
    if (tangents.empty()) continue;
    const Vec3 along = move.Direction({tangents[i].x, tangents[i].y, tangents[i].z}).Normalized();
    tangents[i] = {along.x, along.y, along.z, tangents[i].w};
  }
  posed->SetVertices(std::move(vertices));
  posed->SetNormals(std::move(normals));
  posed->SetTangents(std::move(tangents));
  posed->RecalculateBounds();
  return posed;
}
