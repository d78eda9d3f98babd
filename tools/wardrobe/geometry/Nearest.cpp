#include "wardrobe/geometry/Nearest.h"

#include <algorithm>
#include <numeric>

namespace {

float Part(Vec3 v, int axis) { return axis == 0 ? v.x : axis == 1 ? v.y : v.z; }

}  // namespace

Nearest::Nearest(std::vector<Vec3> cloud) : cloud_(std::move(cloud)), order_(cloud_.size()), axes_(cloud_.size()) {
  std::iota(order_.begin(), order_.end(), 0);
  Build(0, int(order_.size()));
}

void Nearest::Build(int from, int to) {
  if (to - from < 2) return;
  Vec3 low = cloud_[std::size_t(order_[std::size_t(from)])], high = low;
  for (int i = from; i < to; ++i) {
    const Vec3 p = cloud_[std::size_t(order_[std::size_t(i)])];
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
  }
  const Vec3 size = high - low;
  const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2, middle = (from + to) / 2;
  std::nth_element(order_.begin() + from, order_.begin() + middle, order_.begin() + to, [&](int a, int b) {
    const float x = Part(cloud_[std::size_t(a)], axis), y = Part(cloud_[std::size_t(b)], axis);
    return x < y || (x == y && a < b);
  });
  axes_[std::size_t(middle)] = std::uint8_t(axis);
  Build(from, middle);
  Build(middle + 1, to);
}

std::vector<Nearest::Found> Nearest::Some(Vec3 place, int count) const {
  std::vector<Found> best;
  best.reserve(std::size_t(count) + 1);
  Search(0, int(order_.size()), place, std::size_t(count), best);
  return best;
}

void Nearest::Search(int from, int to, Vec3 place, std::size_t count, std::vector<Found>& best) const {
  if (from >= to) return;
  const int middle = (from + to) / 2, point = order_[std::size_t(middle)], axis = axes_[std::size_t(middle)];
  const Vec3 here = cloud_[std::size_t(point)];
  const float distance = (here - place).Length(), side = Part(place, axis) - Part(here, axis);
  if (best.size() < count || distance < best.back().distance) {
    const auto after = std::ranges::upper_bound(best, distance, {}, &Found::distance);
    best.insert(after, {point, distance});
    if (best.size() > count) best.pop_back();
  }
  const bool isLow = side < 0;
  Search(isLow ? from : middle + 1, isLow ? middle : to, place, count, best);
  if (best.size() < count || std::abs(side) < best.back().distance)
    Search(isLow ? middle + 1 : from, isLow ? to : middle, place, count, best);
}
