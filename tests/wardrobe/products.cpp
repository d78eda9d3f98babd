#include <gtest/gtest.h>

#include "wardrobe/packages/Package.h"
#include "wardrobe/pictures/Scenery.h"
#include "wardrobe/pictures/Thumbnail.h"

namespace {

// One of each kind: a gown of ruffles, a coat, heels, hair, what is carried, hung and pinned, and what is wrapped.
constexpr int Samples[] = {4, 153, 187, 331, 232, 247, 255, 290, 312, 500, 573, 582};

struct Made {
  Package package;
  std::vector<std::uint8_t> thumbnail;
  std::size_t triangles = 0, most = 0;
};

std::vector<Made> MakeSamples() {
  const House house("../content");
  std::vector<Made> all(std::size(Samples));
  InParallel(int(all.size()), [&](int i) {
    const Order& order = house.tables.orders.at(Samples[i]);
    const Wearable& worn = house.Worn(order.id);
    all[std::size_t(i)] = {WornPackage(house.rig, worn, order), ThumbnailOf(house, order).pixels, worn.Triangles(),
                           House::MostTriangles(order)};
  });
  return all;
}

TEST(Products, ComeOutTheSameEachTimeAndSmallEnough) {
  const std::vector<Made> first = MakeSamples(), second = MakeSamples();
  for (std::size_t i = 0; i < first.size(); ++i) {
    SCOPED_TRACE(Samples[i]);
    EXPECT_LE(first[i].triangles, first[i].most);
    EXPECT_EQ(first[i].thumbnail, second[i].thumbnail);
    ASSERT_EQ(first[i].package.size(), second[i].package.size());
    for (std::size_t entry = 0; entry < first[i].package.size(); ++entry)
      EXPECT_EQ(first[i].package[entry].data, second[i].package[entry].data);
  }
}

TEST(Photos, HaveAllOfATallHat) {
  constexpr int SundayCrown = 580, Width = 90, Height = 160;
  const House house("../content");
  Canvas canvas({Width, Height, {}, {Width, Height}});
  AddWhole(canvas, house, {{SundayCrown}}, {Width * .5f, Height * .08f}, Height * .82f);
  const auto isAnybodyAt = [&](float height) {
    for (int x = 0; x < Width; ++x)
      if (canvas.At(x, int(height * (Height - 1))).w > 0) return true;
    return false;
  };
  EXPECT_TRUE(isAnybodyAt(.95f));
  EXPECT_FALSE(isAnybodyAt(1));
}

}  // namespace
