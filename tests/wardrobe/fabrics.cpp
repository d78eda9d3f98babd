#include <gtest/gtest.h>

#include <set>

#include "wardrobe/cloth/Fabric.h"

namespace {

// How much neighbouring columns differ, on average; the last one from the first, too.
std::vector<float> StepsAcross(const Picture& picture) {
  std::vector<float> steps;
  for (int x = 0; x < picture.width; ++x) {
    float sum = 0;
    for (int y = 0; y < picture.height; ++y)
      for (int part = 0; part < 4; ++part) sum += float(std::abs(picture.At(x, y)[part] - picture.At((x + 1) % picture.width, y)[part]));
    steps.push_back(sum / float(picture.height));
  }
  return steps;
}

Picture OnItsSide(const Picture& picture) {
  Picture turned(picture.height, picture.width);
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) std::copy_n(picture.At(x, y), 4, turned.At(y, x));
  return turned;
}

TEST(Fabrics, OfTheCatalogueRepeatWithoutASeam) {
  const std::set<int> clothes = {1, 2, 3, 4, 7, 8, 11, 27, 28, 45};  // categories
  std::set<std::pair<std::string, std::string>> seen;
  for (const auto& [id, order] : Tables("../content/tables").orders) {
    if (!clothes.contains(order.category) || !seen.emplace(order.fabric, order.pattern).second) continue;
    SCOPED_TRACE(order.fabric + ", " + order.pattern);
    const Fabric fabric = MainFabric(order);
    for (const Picture& picture : {*fabric.picture, OnItsSide(*fabric.picture)}) {
      std::vector<float> steps = StepsAcross(picture);
      const float seam = steps.back();
      steps.pop_back();
      EXPECT_LE(seam, *std::ranges::max_element(steps) * 1.3f + 4);
    }
  }
  EXPECT_GT(seen.size(), 50u);
}

}  // namespace
