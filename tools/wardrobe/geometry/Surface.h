#pragma once
#include <functional>

#include "wardrobe/geometry/Point.h"

using Triangle = std::array<int, 3>;
using Quad = std::array<int, 4>;
using Edge = std::array<int, 2>;

std::vector<Triangle> Triangulated(const std::vector<Quad>& quads);

// A sheet of triangles that can be cut, edged and joined. Seen from outside, (b - a) x (c - a) points at who looks.
// Points of one place are one corner for borders and normals, whatever their UVs: cloth has seams there.
struct Surface {
  std::vector<Point> points;
  std::vector<Triangle> triangles;

  using Level = std::function<float(const Point&)>;

  Surface Cut(const Level& keep) const;                  // what lies where keep is positive; the border follows it exactly
  Surface Carved(const Level& keep, int fine = 2) const;  // the same along curves: splits triangles first, so that it stays smooth
  Surface Compact() const;                               // without points that no triangle uses
  Surface& Add(const Surface& other);

  std::vector<Vec3> Normals() const;
  std::vector<Edge> Border() const;                  // edges of one triangle only, in its direction
  // Borders turned inward, so that cloth has an edge: all, or those where `where` is positive.
  Surface Hemmed(float depth = 0.05f, const Level& where = {}) const;

  void Move(const std::function<Vec3(const Point&)>& to);
  void MoveOut(float by);                                        // along the normals
  void FaceAlong(const std::function<Vec3(const Point&)>& out);  // turned over if most of it looks the other way
};

// A sheet over rows of points, each row of the same length.
Surface Grid(std::vector<Point> points, int rows);
