#include "formats/ozu/MeshHelper.h"

#include <map>
#include <numbers>
#include <unordered_map>

#include "formats/kru/MeshBlock.h"

namespace Tovani::Ozu::MeshHelper {

void calculateMeshTangents(Mesh& mesh) {
  if (mesh.Normals().empty() || mesh.Uvs().empty()) return;
  mesh.SetTangents(Kru::MeshBlock::CalculateMeshTangents(mesh.Vertices(), mesh.Triangles(), mesh.Normals(), mesh.Uvs()));
}

// Subdivision

namespace {

// Builds the finer mesh. What is known of a new vertex is the mean of what is known of its sources.
class Finer {
 public:
  explicit Finer(const Mesh& mesh)
      : vertices_(mesh.Vertices()), normals_(mesh.Normals()), colors_(mesh.Colors()), uvs_{mesh.Uvs(0), mesh.Uvs(1), mesh.Uvs(2)} {}

  // Twice the same source: a point a third of the way along the edge. Two triangles share the points of their edge.
  int OnEdge(int from, int to) { return Shared({std::min(from, to), std::max(from, to), -1}, {from, to}); }
  int NearStart(int from, int to) { return Shared({from, to, from}, {from, to, from}); }
  int Center(int a, int b, int c) { return Add({a, b, c}); }

  void AddTriangles(std::initializer_list<int> corners) { triangles_.insert(triangles_.end(), corners); }

  void Replace(Mesh& mesh) {
    mesh.Clear();
    mesh.SetVertices(std::move(vertices_));
    mesh.SetNormals(std::move(normals_));
    mesh.SetColors(std::move(colors_));
    for (int set = 0; set < Mesh::UvSets; ++set) mesh.SetUvs(set, std::move(uvs_[std::size_t(set)]));
    mesh.SetTriangles(std::move(triangles_));
  }

 private:
  using Key = std::array<int, 3>;

  int Shared(const Key& key, const std::vector<int>& sources) {
    const auto [known, isNew] = shared_.try_emplace(key, 0);
    if (isNew) known->second = Add(sources);
    return known->second;
  }

  int Add(const std::vector<int>& sources) {
    AddMean(vertices_, sources);
    AddMean(normals_, sources);
    if (!normals_.empty()) normals_.back() = normals_.back().Normalized();
    if (!colors_.empty()) colors_.push_back(MeanColor(sources));
    for (auto& uvs : uvs_) AddMean(uvs, sources);
    return int(vertices_.size()) - 1;
  }

  template <class T>
  static void AddMean(std::vector<T>& values, const std::vector<int>& sources) {
    if (values.empty()) return;
    T sum;
    for (const int i : sources) sum += values[std::size_t(i)];
    values.push_back(sum / float(sources.size()));
  }

  Color MeanColor(const std::vector<int>& sources) const {
    Color mean = colors_[std::size_t(sources[0])];
    for (std::size_t i = 1; i < sources.size(); ++i) mean = Lerp(mean, colors_[std::size_t(sources[i])], 1 / float(i + 1));
    return mean;
  }

  std::vector<Vec3> vertices_, normals_;
  std::vector<Color> colors_;
  std::array<std::vector<Vec2>, Mesh::UvSets> uvs_;
  std::vector<int> triangles_;
  std::map<Key, int> shared_;
};

template <class Divide>
void DivideEach(Mesh& mesh, const Divide& divide) {
  Finer finer(mesh);
  const auto old = mesh.Triangles();
  for (std::size_t i = 0; i < old.size(); i += 3) divide(finer, old[i], old[i + 1], old[i + 2]);
  finer.Replace(mesh);
}

}  // namespace

void Subdivide4(Mesh& mesh) {
  DivideEach(mesh, [](Finer& finer, int i1, int i2, int i3) {
    const int a = finer.OnEdge(i1, i2), b = finer.OnEdge(i2, i3), c = finer.OnEdge(i3, i1);
    finer.AddTriangles({i1, a, c, i2, b, a, i3, c, b, a, b, c});
  });
}

void Subdivide9(Mesh& mesh) {
  DivideEach(mesh, [](Finer& finer, int i1, int i2, int i3) {
    const int a = finer.NearStart(i1, i2), b = finer.NearStart(i2, i1), c = finer.NearStart(i2, i3), d = finer.NearStart(i3, i2),
              e = finer.NearStart(i3, i1), f = finer.NearStart(i1, i3), g = finer.Center(i1, i2, i3);
    finer.AddTriangles({i1, a, f, i2, c, b, i3, e, d, g, a, b, g, c, d, g, e, f, g, f, a, g, b, c, g, d, e});
  });
}

void Subdivide(Mesh& mesh, int level) {
  while (level > 1) {
    for (; level % 3 == 0; level /= 3) Subdivide9(mesh);
    for (; level % 2 == 0; level /= 2) Subdivide4(mesh);
    if (level > 3) ++level;
  }
}

// Smoothing

namespace {

// Vertices at one place, such as those on both sides of a seam.
struct Place {
  std::int64_t x, y, z;
  explicit Place(Vec3 at) : x(std::llrint(at.x * 1e5)), y(std::llrint(at.y * 1e5)), z(std::llrint(at.z * 1e5)) {}
  friend auto operator<=>(const Place&, const Place&) = default;
};

struct Corner {
  int vertex;
  Vec3 face;  // its normal
};

std::map<Place, std::vector<Corner>> CornersByPlace(const Mesh& mesh) {
  const auto& vertices = mesh.Vertices();
  const auto& triangles = mesh.Triangles(0);
  std::map<Place, std::vector<Corner>> places;
  for (std::size_t i = 0; i < triangles.size(); i += 3) {
    const auto at = [&](std::size_t corner) { return vertices[std::size_t(triangles[i + corner])]; };
    const Vec3 face = Cross(at(1) - at(0), at(2) - at(0)).Normalized();
    for (std::size_t corner = 0; corner < 3; ++corner) places[Place(at(corner))].push_back({triangles[i + corner], face});
  }
  return places;
}

}  // namespace

void RecalculateNormals(Mesh& mesh, float angle) {
  const float most = angle * std::numbers::pi_v<float> / 180;
  const auto isSmooth = [&](const Corner& a, const Corner& b) {
    return a.vertex == b.vertex || std::acos(std::clamp(Dot(a.face, b.face), -0.99999f, 0.99999f)) <= most;
  };
  std::vector<Vec3> normals(mesh.Vertices().size());
  for (const auto& [place, corners] : CornersByPlace(mesh))
    for (const Corner& corner : corners) {
      Vec3 sum;
      for (const Corner& other : corners)
        if (isSmooth(corner, other)) sum += other.face;
      normals[std::size_t(corner.vertex)] = sum.Normalized();
    }
  mesh.SetNormals(std::move(normals));
}

namespace {

// For each vertex one vertex at each place that it has an edge to.
std::vector<std::vector<std::size_t>> Neighbours(const std::vector<Vec3>& vertices, const std::vector<int>& triangles) {
  std::map<Place, std::map<Place, std::size_t>> around;
  for (std::size_t i = 0; i < triangles.size(); ++i)
    for (std::size_t k = 1; k < 3; ++k) {
      const std::size_t other = std::size_t(triangles[i / 3 * 3 + (i + k) % 3]);
      around[Place(vertices[std::size_t(triangles[i])])].try_emplace(Place(vertices[other]), other);
    }
  std::vector<std::vector<std::size_t>> neighbours(vertices.size());
  for (std::size_t i = 0; i < vertices.size(); ++i)
    if (const auto found = around.find(Place(vertices[i])); found != around.end())
      for (const auto& [place, other] : found->second) neighbours[i].push_back(other);
  return neighbours;
}

Vec3 Mean(const std::vector<Vec3>& values, const std::vector<std::size_t>& which) {
  Vec3 sum;
  for (const std::size_t i : which) sum += values[i];
  return sum / float(which.size());
}

}  // namespace

std::vector<Vec3> laplacianFilter(const std::vector<Vec3>& sv, const std::vector<int>& t) {
  std::vector<Vec3> smooth = sv;
  const auto neighbours = Neighbours(sv, t);
  for (std::size_t i = 0; i < sv.size(); ++i)
    if (!neighbours[i].empty()) smooth[i] = Mean(sv, neighbours[i]);
  return smooth;
}

std::vector<Vec3> hcFilter(const std::vector<Vec3>& sv, const std::vector<Vec3>& pv, const std::vector<int>& t, float alpha, float beta) {
  std::vector<Vec3> smooth = laplacianFilter(sv, t), moved(sv.size());
  for (std::size_t i = 0; i < sv.size(); ++i) moved[i] = smooth[i] - (pv[i] * alpha + sv[i] * (1 - alpha));
  const auto neighbours = Neighbours(sv, t);
  for (std::size_t i = 0; i < sv.size(); ++i)
    if (!neighbours[i].empty()) smooth[i] = smooth[i] - (moved[i] * beta + Mean(moved, neighbours[i]) * (1 - beta));
  return smooth;
}

}  // namespace Tovani::Ozu::MeshHelper
