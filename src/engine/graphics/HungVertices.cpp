#include "engine/graphics/HungVertices.h"

#include <limits>

namespace {

using Lanes = HungVertices::Lanes;

// A place by its columns, so that each step works on x, y and z at once.
struct Columns {
  Lanes x, y, z, origin;

  Columns(const BonePlace& rows)
      : x{rows.x.x, rows.y.x, rows.z.x},
        y{rows.x.y, rows.y.y, rows.z.y},
        z{rows.x.z, rows.y.z, rows.z.z},
        origin{rows.x.w, rows.y.w, rows.z.w} {}
  Columns(const Columns& other, float weight)
      : x(other.x * weight), y(other.y * weight), z(other.z * weight), origin(other.origin * weight) {}
  void Add(const Columns& other, float weight) {
    x += other.x * weight, y += other.y * weight, z += other.z * weight, origin += other.origin * weight;
  }
  Lanes Direction(const Vec3& v) const { return x * v.x + y * v.y + z * v.z; }
};

}  // namespace

HungVertices::HungVertices(const Mesh& mesh, const std::vector<int>& used) {
  const std::size_t bones = std::min(mesh.BindPoses().size(), MostBones);
  vertices_.reserve(used.size());
  for (const int number : used) {
    const std::size_t i = std::size_t(number);
    Vertex& vertex = vertices_.emplace_back(mesh.Vertices()[i]);
    if (!mesh.Normals().empty()) vertex.normal = mesh.Normals()[i];
    if (!mesh.BoneWeights().empty()) Hang(mesh.BoneWeights()[i], bones, vertex);
  }
}

// The weights of files don't always add up to 1, and name bones that aren't there. Those that count stand first.
void HungVertices::Hang(const BoneWeight& from, std::size_t boneCount, Vertex& vertex) {
  float total = 0;
  for (const float weight : from.weights) total += weight;
  if (total <= 0) return;
  vertex.weights = {};
  for (std::size_t i = 0, count = 0; i < 4; ++i) {
    if (from.weights[i] == 0) continue;
    const std::size_t bone = std::size_t(from.bones[i]);  // a negative one is beyond the end too
    vertex.places[count] = std::uint8_t(bone < boneCount ? bone + 1 : 0);
    vertex.weights[count++] = from.weights[i] / total;
  }
}

std::span<const HungVertices::Moved> HungVertices::By(std::span<const BonePlace> places) const {
  static std::vector<Columns> columns;
  static std::vector<Moved> moved;
  columns.assign(places.begin(), places.end());
  moved.resize(vertices_.size());
  for (std::size_t i = 0; i < vertices_.size(); ++i) {
    const Vertex& vertex = vertices_[i];
    Columns place(columns[vertex.places[0]], vertex.weights[0]);
    for (std::size_t k = 1; k < 4 && vertex.weights[k] != 0; ++k) place.Add(columns[vertex.places[k]], vertex.weights[k]);
    moved[i] = {place.Direction(vertex.at) + place.origin, place.Direction(vertex.normal)};
  }
  return moved;
}

std::vector<Bounds> HungVertices::Parts(std::size_t places) const {
  constexpr float Far = std::numeric_limits<float>::max();
  std::vector<Bounds> parts(places, {{Far, Far, Far}, {-Far, -Far, -Far}});
  for (const Vertex& vertex : vertices_)
    for (std::size_t i = 0; i < 4 && vertex.weights[i] != 0; ++i) parts[vertex.places[i]].Include(vertex.at);
  return parts;
}
