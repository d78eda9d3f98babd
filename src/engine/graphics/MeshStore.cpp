#include "engine/graphics/MeshStore.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

struct Vertex {
  Vec3 at, normal;
  Vec2 texture;
  float shade = 0, sheen = 0;
  std::array<std::uint8_t, 4> bones{};  // 0 is the mesh's own place
  std::array<float, 4> weights{1, 0, 0, 0};
};

// The weights of files don't always add up to 1, and name bones that aren't there.
void HangOnBones(const BoneWeight& from, std::size_t boneCount, Vertex& vertex) {
  float total = 0;
  for (const float weight : from.weights) total += weight;
  if (total <= 0) return;
  for (std::size_t i = 0; i < 4; ++i) {
    const std::size_t bone = std::size_t(from.bones[i]);  // a negative one is beyond the end too
    vertex.bones[i] = std::uint8_t(bone < boneCount ? bone + 1 : 0);
    vertex.weights[i] = from.weights[i] / total;
  }
}

// The second texture coordinates are no place in a picture. x: the number of a point, and behind the point how much of the
// sky is hidden there, up to 0.9. y: how the stuff takes the light.
void SetStuff(Vec2 second, Vertex& vertex) {
  vertex.shade = (second.x - std::floor(second.x)) / 0.9f;
  vertex.sheen = second.y;
}

std::vector<Vertex> VerticesOf(const Mesh& mesh) {
  std::vector<Vertex> vertices(mesh.Vertices().size());
  const std::size_t bones = std::min(mesh.BindPoses().size(), MostBones);
  for (std::size_t i = 0; i < vertices.size(); ++i) {
    vertices[i].at = mesh.Vertices()[i];
    if (!mesh.Normals().empty()) vertices[i].normal = mesh.Normals()[i];
    if (!mesh.Uvs(0).empty()) vertices[i].texture = mesh.Uvs(0)[i];
    if (!mesh.Uvs(1).empty()) SetStuff(mesh.Uvs(1)[i], vertices[i]);
    if (!mesh.BoneWeights().empty()) HangOnBones(mesh.BoneWeights()[i], bones, vertices[i]);
  }
  return vertices;
}

// Around the vertices that hang on each place. Where none does, low lies above high.
std::vector<Bounds> HangingOn(std::size_t places, const std::vector<Vertex>& vertices) {
  constexpr float Far = std::numeric_limits<float>::max();
  std::vector<Bounds> parts(places, {{Far, Far, Far}, {-Far, -Far, -Far}});
  for (const Vertex& vertex : vertices)
    for (std::size_t i = 0; i < 4; ++i)
      if (vertex.weights[i] > 0) parts[vertex.bones[i]].Include(vertex.at);
  return parts;
}

template <class Item>
void SendTo(GLenum kind, const std::vector<Item>& items) {
  glBufferData(kind, GLsizeiptr(items.size() * sizeof(Item)), items.data(), GL_STATIC_DRAW);
}

void LayOut() {
  constexpr GLsizei size = sizeof(Vertex);
  const auto floats = [](GLuint place, GLint count, std::size_t offset) {
    glVertexAttribPointer(place, count, GL_FLOAT, GL_FALSE, size, reinterpret_cast<const void*>(offset));
  };
  floats(0, 3, offsetof(Vertex, at));
  floats(1, 3, offsetof(Vertex, normal));
  floats(2, 2, offsetof(Vertex, texture));
  floats(3, 2, offsetof(Vertex, shade));
  glVertexAttribIPointer(4, 4, GL_UNSIGNED_BYTE, size, reinterpret_cast<const void*>(offsetof(Vertex, bones)));
  floats(5, 4, offsetof(Vertex, weights));
  for (GLuint i = 0; i < 6; ++i) glEnableVertexAttribArray(i);
}

}  // namespace

MeshStore::~MeshStore() {
  for (const auto& [key, copy] : copies_) Delete(copy);
}

int MeshStore::Bind(const DrawnSurface& surface) {
  Copy& copy = copies_[{surface.mesh.get(), surface.subMesh}];
  if (!copy.layout) {
    glGenVertexArrays(1, &copy.layout);
    glGenBuffers(1, &copy.vertices);
    glGenBuffers(1, &copy.indices);
  }
  glBindVertexArray(copy.layout);
  const bool isSame = copy.mesh.lock() == surface.mesh;  // another one may have come to lie at the same address
  if (!isSame || copy.version != surface.mesh->Version()) Upload(surface, copy);
  return copy.corners;
}

std::span<const Bounds> MeshStore::PartsOf(const DrawnSurface& surface) const {
  const auto known = copies_.find({surface.mesh.get(), surface.subMesh});
  if (known == copies_.end()) return {};
  const Copy& copy = known->second;
  const bool isThatMesh = copy.mesh.lock() == surface.mesh && copy.version == surface.meshVersion;
  return isThatMesh ? std::span(copy.parts) : std::span<const Bounds>();
}

void MeshStore::Upload(const DrawnSurface& surface, Copy& copy) {
  const Mesh& mesh = *surface.mesh;
  const std::vector<int>& indices = mesh.Triangles(surface.subMesh);
  glBindBuffer(GL_ARRAY_BUFFER, copy.vertices);
  const std::vector<Vertex> vertices = VerticesOf(mesh);
  SendTo(GL_ARRAY_BUFFER, vertices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.indices);
  SendTo(GL_ELEMENT_ARRAY_BUFFER, indices);
  LayOut();
  copy.mesh = surface.mesh;
  copy.version = mesh.Version();
  copy.corners = int(indices.size());
  copy.parts = HangingOn(1 + std::min(mesh.BindPoses().size(), MostBones), vertices);
}

void MeshStore::Delete(const Copy& copy) {
  glDeleteVertexArrays(1, &copy.layout);
  for (const GLuint buffer : {copy.vertices, copy.indices}) glDeleteBuffers(1, &buffer);
}

void MeshStore::ReleaseUnused() {
  std::erase_if(copies_, [](const auto& entry) {
    if (IsLive(entry.second.mesh.lock())) return false;
    Delete(entry.second);
    return true;
  });
}
