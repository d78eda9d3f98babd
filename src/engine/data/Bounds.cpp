/*
 * Grows boxes around points and around other boxes that a matrix has moved.
 */
#include "engine/data/Bounds.h"

Bounds Bounds::Of(std::span<const Vec3> points) {
  if (points.empty()) return {};
  // Starting from the first point keeps the origin out of a box that doesn't reach it.
  Bounds box{points[0], points[0]};
  for (const Vec3& point : points) box.Include(point);
  return box;
}

void Bounds::Include(Vec3 point) {
  low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
  high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
}

Bounds Bounds::MovedBy(const Matrix4& matrix) const {
  std::array<Vec3, 8> corners;
  // The three bits of i choose low or high per axis: 5 is high x, low y, high z. A rotation can
  // make any corner the outermost, so all eight are moved.
  for (int i = 0; i < 8; ++i)
    corners[std::size_t(i)] = matrix.Point({i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z});
  return Of(corners);
}
