#include "formats/kru/MeshBlock.h"

#include <algorithm>
#include <compare>
#include <set>

#include "formats/kru/SubBlocks.h"

namespace Tovani::Kru {

void MeshBlock::DeserializeCore(BinaryReader& reader) {
  m_resourceName = reader.ReadString();
  std::set<std::uint16_t> found;
  int uvSets = 0;
  ReadSubBlocks(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    found.insert(header.m_blockType);
    switch (header.m_blockType) {
      case SUBTYPE_VERTEX_ARRAY: vertexArray = ReadWholeArray<Vec3>(payload); return true;
      case SUBTYPE_NORMAL_ARRAY: normalArray = ReadWholeArray<Vec3>(payload); return true;
      case SUBTYPE_UV_ARRAY:
        if (++uvSets > 2) Kru::Skip(payload, header.m_blockSize);
        else (uvSets == 1 ? uvArray : uv2Array) = ReadWholeArray<Vec2>(payload);
        return true;
      case SUBTYPE_VERTEX_WEIGHT_ARRAY: DeserializeVertexWeightArray(payload); return true;
      case SUBTYPE_INFLUENCE_MAP: Kru::Skip(payload, header.m_blockSize); return true;
      case SUBTYPE_FACE_INDICES: {
        const auto indices = ReadWholeArray<std::uint16_t>(payload);
        tris.assign(indices.begin(), indices.end());
        return true;
      }
      case SUBTYPE_BIND_REFERENCE: skinBindID = payload.Read<std::uint16_t>(); return true;
      default: return false;
    }
  });
  if (!found.contains(SUBTYPE_VERTEX_ARRAY) || !found.contains(SUBTYPE_FACE_INDICES))
    throw std::runtime_error("a mesh has no vertices or no triangles");
  tangentArray = CalculateMeshTangents(vertexArray, tris, normalArray, uvArray);
  merging = std::make_shared<Merging>(vertexArray, tris, normalArray, boneWeightArray);
  if (!uv2Array.empty()) trimmings = std::make_shared<Trimmings>(vertexArray, tris);  // it is worn
}

namespace {

struct Influence {
  std::uint16_t bone;
  float weight;
};

std::vector<Influence> ReadInfluences(BinaryReader& reader) {
  std::vector<Influence> influences(reader.Read<std::uint8_t>());
  for (Influence& influence : influences) {
    influence.bone = reader.Read<std::uint16_t>();
    influence.weight = reader.Read<float>();
  }
  return influences;
}

// The strongest come first, and those that are kept add up to 1.
void SortWeights(std::vector<Influence>& influences) {
  std::ranges::sort(influences, [](float a, float b) { return std::strong_order(a, b) > 0; }, &Influence::weight);
  float sum = 0;
  for (int i = 0; i < MeshBlock::MaxBone; ++i) sum += influences[std::size_t(i)].weight;
  if (sum == 0) return;
  for (Influence& influence : influences) influence.weight /= sum;
}

}  // namespace

void MeshBlock::DeserializeVertexWeightArray(BinaryReader& reader) {
  const std::size_t count = reader.Read<std::uint16_t>();
  boneWeightArray.assign(count, {});
  for (std::size_t entry = 0; entry < count; ++entry) {
    BoneWeight& vertex = boneWeightArray.at(reader.Read<std::uint16_t>());
    auto influences = ReadInfluences(reader);
    if (influences.size() > MaxBone) SortWeights(influences);
    for (std::size_t i = 0; i < std::min<std::size_t>(influences.size(), MaxBone); ++i) {
      vertex.bones[i] = influences[i].bone;
      vertex.weights[i] = influences[i].weight;
    }
  }
}

std::vector<Vec4> MeshBlock::CalculateMeshTangents(const std::vector<Vec3>& vertices, const std::vector<int>& triangles,
                                                   const std::vector<Vec3>& normals, const std::vector<Vec2>& uv) {
  if (triangles.size() % 3 != 0) throw std::runtime_error("a triangle is incomplete");
  std::vector<Vec3> along(vertices.size()), across(vertices.size());
  for (std::size_t first = 0; first < triangles.size(); first += 3) {
    const std::size_t a = std::size_t(triangles[first]), b = std::size_t(triangles[first + 1]), c = std::size_t(triangles[first + 2]);
    const Vec3 ab = vertices.at(b) - vertices.at(a), ac = vertices.at(c) - vertices.at(a);
    const Vec2 uvB = uv.at(b) - uv.at(a), uvC = uv.at(c) - uv.at(a);
    const float area = uvB.x * uvC.y - uvC.x * uvB.y;
    if (area == 0) continue;  // the texture has no direction there
    for (const std::size_t corner : {a, b, c}) {
      along[corner] += (ab * uvC.y - ac * uvB.y) / area;
      across[corner] += (ac * uvB.x - ab * uvC.x) / area;
    }
  }

  std::vector<Vec4> tangents;
  tangents.reserve(vertices.size());
  for (std::size_t i = 0; i < vertices.size(); ++i) {
    const Vec3 normal = normals.at(i).Normalized();
    const Vec3 tangent = (along[i] - normal * Dot(normal, along[i])).Normalized();
    tangents.push_back({tangent.x, tangent.y, tangent.z, Dot(Cross(normal, tangent), across[i]) < 0 ? -1.f : 1.f});
  }
  return tangents;
}

void MeshBlock::VerifyUVBounds() {
  bUVOverflow = std::ranges::any_of(uvArray, [](Vec2 uv) { return uv.x < 0 || uv.x > 1 || uv.y < 0 || uv.y > 1; });
}

void MeshBlock::SerializeCore(BinaryWriter& writer) const {
  ShortCount(vertexArray.size());  // triangles name vertices with two bytes
  writer.WriteString(m_resourceName);
  const auto write = [&](DataSubType type, const auto& values) {
    WriteSubBlock(writer, type, [&](BinaryWriter& payload) { WriteArray(payload, values); });
  };
  write(SUBTYPE_VERTEX_ARRAY, vertexArray);
  write(SUBTYPE_NORMAL_ARRAY, normalArray);
  write(SUBTYPE_UV_ARRAY, uvArray);
  if (!uv2Array.empty()) write(SUBTYPE_UV_ARRAY, uv2Array);
  write(SUBTYPE_FACE_INDICES, std::vector<std::uint16_t>(tris.begin(), tris.end()));
  if (!boneWeightArray.empty())
    WriteSubBlock(writer, SUBTYPE_VERTEX_WEIGHT_ARRAY, [&](BinaryWriter& payload) { SerializeVertexWeightArray(payload); });
  WriteSubBlock(writer, SUBTYPE_BIND_REFERENCE, [&](BinaryWriter& payload) { payload.Write<std::uint16_t>(skinBindID); });
}

void MeshBlock::SerializeVertexWeightArray(BinaryWriter& writer) const {
  writer.Write<std::uint16_t>(ShortCount(boneWeightArray.size()));
  for (std::size_t i = 0; i < boneWeightArray.size(); ++i) {
    const BoneWeight& vertex = boneWeightArray[i];
    writer.Write<std::uint16_t>(std::uint16_t(i)).Write<std::uint8_t>(MaxBone);
    for (std::size_t bone = 0; bone < MaxBone; ++bone)
      writer.Write<std::uint16_t>(std::uint16_t(vertex.bones[bone])).Write<float>(vertex.weights[bone]);
  }
}

}  // namespace Tovani::Kru
