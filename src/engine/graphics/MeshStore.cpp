#include "engine/graphics/MeshStore.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr float Unseen = 0.5f;  // pixels by which a surface may lie elsewhere

// What stays when a vertex moves.
struct Vertex {
  Vec2 texture;
  float shade = 0, sheen = 0;
};

// The second texture coordinates are no place in a picture. x: the number of a point, and behind the point how much of the
// sky is hidden there, up to 0.9. y: how the stuff takes the light.
void SetStuff(Vec2 second, Vertex& vertex) {
  vertex.shade = (second.x - std::floor(second.x)) / 0.9f;
  vertex.sheen = second.y;
}

std::vector<Vertex> VerticesOf(const Mesh& mesh, const std::vector<int>& used) {
  std::vector<Vertex> vertices(used.size());
  for (std::size_t i = 0; i < vertices.size(); ++i) {
    const std::size_t from = std::size_t(used[i]);
    if (!mesh.Uvs(0).empty()) vertices[i].texture = mesh.Uvs(0)[from];
    if (!mesh.Uvs(1).empty()) SetStuff(mesh.Uvs(1)[from], vertices[i]);
  }
  return vertices;
}

// Those that triangles use, in the order of these, which then have new numbers: most of the body's are hidden.
std::vector<int> TakeUsed(std::vector<int>& corners, std::size_t vertexCount) {
  std::vector<int> used, numbers(vertexCount, -1);
  for (int& corner : corners) {
    int& number = numbers[std::size_t(corner)];
    if (number < 0) number = int(used.size()), used.push_back(corner);
    corner = number;
  }
  return used;
}

// How much larger than the mesh it is drawn, at most.
float ScaleOf(std::span<const BonePlace> places) {
  float most = 0;
  for (const BonePlace& place : places) most = std::max(most, Vec3(place.x.x, place.x.y, place.x.z).Length());
  return most;
}

template <class Item>
void Keep(GLenum kind, const std::vector<Item>& items) {
  glBufferData(kind, GLsizeiptr(items.size() * sizeof(Item)), items.data(), GL_STATIC_DRAW);
}

template <class From>
void Floats(GLuint place, GLint count, std::size_t offset) {
  glVertexAttribPointer(place, count, GL_FLOAT, GL_FALSE, sizeof(From), reinterpret_cast<const void*>(offset));
  glEnableVertexAttribArray(place);
}

}  // namespace

MeshStore::~MeshStore() {
  for (const auto& [key, copy] : copies_) Delete(copy);
}

int MeshStore::Bind(const DrawnSurface& surface, std::span<const BonePlace> places, float pixelsPerUnit) {
  const int level = surface.mesh->Merging() ? Merging::LevelFor(Unseen / (pixelsPerUnit * ScaleOf(places))) : 0;
  Copy& copy = copies_[{surface.mesh.get(), surface.subMesh, level}];
  if (!copy.layout) {
    glGenVertexArrays(1, &copy.layout);
    glGenBuffers(1, &copy.vertices);
    glGenBuffers(1, &copy.moved);
    glGenBuffers(1, &copy.indices);
  }
  glBindVertexArray(copy.layout);
  const bool isSame = copy.mesh.lock() == surface.mesh;  // another one may have come to lie at the same address
  if (!isSame || copy.version != surface.mesh->Version()) Upload(surface, level, copy);
  const auto moved = copy.hung.By(places);
  glBindBuffer(GL_ARRAY_BUFFER, copy.moved);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(moved.size_bytes()), moved.data(), GL_STREAM_DRAW);
  return copy.corners;
}

std::span<const Bounds> MeshStore::PartsOf(const DrawnSurface& surface) const {
  for (auto known = copies_.lower_bound({surface.mesh.get(), surface.subMesh, 0}); known != copies_.end(); ++known) {
    const auto& [mesh, subMesh, level] = known->first;
    if (mesh != surface.mesh.get() || subMesh != surface.subMesh) break;
    const Copy& copy = known->second;
    if (copy.mesh.lock() == surface.mesh && copy.version == surface.meshVersion) return copy.parts;
  }
  return {};
}

void MeshStore::Upload(const DrawnSurface& surface, int level, Copy& copy) {
  const Mesh& mesh = *surface.mesh;
  const std::vector<int>& whole = mesh.Triangles(surface.subMesh);
  std::vector<int> corners = level > 0 ? mesh.Merging()->Coarser(whole, level, mesh.Vertices()) : whole;
  const std::vector<int> used = TakeUsed(corners, mesh.Vertices().size());
  glBindBuffer(GL_ARRAY_BUFFER, copy.vertices);
  Keep(GL_ARRAY_BUFFER, VerticesOf(mesh, used));
  Floats<Vertex>(2, 2, offsetof(Vertex, texture));
  Floats<Vertex>(3, 2, offsetof(Vertex, shade));
  glBindBuffer(GL_ARRAY_BUFFER, copy.moved);
  Floats<HungVertices::Moved>(0, 3, offsetof(HungVertices::Moved, place));
  Floats<HungVertices::Moved>(1, 3, offsetof(HungVertices::Moved, normal));
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.indices);
  Keep(GL_ELEMENT_ARRAY_BUFFER, corners);
  copy.mesh = surface.mesh;
  copy.version = mesh.Version();
  copy.corners = int(corners.size());
  copy.hung = HungVertices(mesh, used);
  std::vector<int> all = whole;  // another level may be drawn next
  const std::size_t places = 1 + std::min(mesh.BindPoses().size(), MostBones);
  copy.parts = level == 0 ? copy.hung.Parts(places) : HungVertices(mesh, TakeUsed(all, mesh.Vertices().size())).Parts(places);
}

void MeshStore::Delete(const Copy& copy) {
  glDeleteVertexArrays(1, &copy.layout);
  for (const GLuint buffer : {copy.vertices, copy.moved, copy.indices}) glDeleteBuffers(1, &buffer);
}

void MeshStore::ReleaseUnused() {
  std::erase_if(copies_, [](const auto& entry) {
    if (IsLive(entry.second.mesh.lock())) return false;
    Delete(entry.second);
    return true;
  });
}
