#pragma once
#include <vector>

#include "engine/data/Math.h"

struct BoneWeight;

std::vector<int> FirstThere(const std::vector<Vec3>& places);  // the first vertex in the same place, for each

// How a surface gets fewer triangles where it is small: which vertex can be drawn into which neighbour, and how far the surface moves
// by that. Open edges stay, since another mesh may begin there, and so does the rim of what clothes leave free.
class Merging {
 public:
  // Normals and weights may be none; those that lack some vertices count as none.
  Merging(const std::vector<Vec3>& places, const std::vector<int>& corners, const std::vector<Vec3>& normals,
          const std::vector<BoneWeight>& weights);

  static constexpr int Levels = 9;
  static float OffAt(int level);      // how far the surface may have moved there; level 0 is the surface itself
  static int LevelFor(float off);     // the highest one with at most that
  // What is left there of these triangles, which may be only some of the surface's. Where it has been bent since, all of it stays.
  std::vector<int> Coarser(const std::vector<int>& corners, int level, const std::vector<Vec3>& places) const;

 private:
  friend class Merger;
  struct Vertex {
    int into;                // itself as long as it stays
    int level = Levels;      // from which on it is gone
    int place;               // the first vertex that lies there: at a seam of the texture there are several
    int triangles = 0;       // at this place
    Vec3 rest = {};          // where that was
  };
  int PlaceOf(int vertex) const { return vertices_[std::size_t(vertex)].place; }
  std::vector<bool> Staying(const std::vector<int>& corners, int level, const std::vector<Vec3>& places) const;
  bool Merge(const std::vector<int>& corners, const std::vector<Vec3>& places, std::vector<bool>& stays, std::vector<int>& left) const;

  std::vector<Vertex> vertices_;
};
