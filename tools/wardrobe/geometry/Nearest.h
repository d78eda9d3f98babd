#pragma once
#include <span>

#include "wardrobe/geometry/Point.h"

// Finds the points of a cloud that lie nearest to a place. Flat clouds leave z at 0.
class Nearest {
 public:
  explicit Nearest(std::vector<Vec3> cloud);

  struct Found {
    int point = 0;
    float distance = 0;
  };
  Found To(Vec3 place) const { return Some(place, 1).front(); }
  std::vector<Found> Some(Vec3 place, int count) const;  // nearest first; fewer only when the cloud has fewer

  // The mean of what the nearest points have, by their distance: 1 / (distance + soft) to the given power.
  template <class T>
  T Mean(const std::vector<T>& values, Vec3 place, int count, float soft, int power = 2) const {
    T sum{};
    float total = 0;
    for (const auto& [point, distance] : Some(place, count)) {
      const float share = std::pow(1 / (distance + soft), float(power));
      sum += values[std::size_t(point)] * share;
      total += share;
    }
    return sum * (1 / total);
  }

 private:
  void Build(int from, int to);
  void Search(int from, int to, Vec3 place, std::size_t count, std::vector<Found>& best) const;

  std::vector<Vec3> cloud_;
  std::vector<int> order_;  // a balanced tree: the middle of each range divides it
  std::vector<std::uint8_t> axes_;
};
