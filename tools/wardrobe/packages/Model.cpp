#include "wardrobe/packages/Model.h"

#include "wardrobe/geometry/Thinning.h"

void Model::Compact() {
  std::vector<bool> isUsed(corners.size());
  for (const Triangle& t : triangles)
    for (const int corner : t) isUsed[std::size_t(corner)] = true;
  std::vector<int> numbers(corners.size(), -1);
  std::vector<Corner> ordered;
  for (const int old : PackingOrder(triangles, corners.size())) {
    if (!isUsed[std::size_t(old)]) continue;
    numbers[std::size_t(old)] = int(ordered.size());
    ordered.push_back(corners[std::size_t(old)]);
  }
  corners = std::move(ordered);
  for (Triangle& t : triangles) {
    for (int& corner : t) corner = numbers[std::size_t(corner)];
    std::ranges::rotate(t, std::ranges::min_element(t));
  }
  std::ranges::sort(triangles);
}
