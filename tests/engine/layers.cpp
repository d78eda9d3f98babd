#include <gtest/gtest.h>

#include "engine/data/LayeredPicture.h"

namespace {

using Pixel = std::array<int, 4>;

Pixel At(const LayeredPicture& layers, int x, int y) {
  const auto* pixel = layers.Result().At(x, y);
  return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

Picture Plain(int size, std::array<std::uint8_t, 4> color) {
  Picture picture(size, size);
  for (std::size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i] = color[i % 4];
  return picture;
}

}  // namespace

TEST(LayeredPicture, CutsColoursOnlyAfterMultiplying) {
  LayeredPicture layers(4, 4, {});
  layers.Add({Plain(4, {100, 200, 50, 255}), {2, 2, 0.5f, 1}});
  EXPECT_EQ(At(layers, 1, 1), (Pixel{200, 255, 25, 255}));
  layers.Add({Plain(2, {0, 0, 0, 128}), {}});
  EXPECT_EQ(At(layers, 1, 1), (Pixel{100, 127, 12, 255}));
}

TEST(LayeredPicture, PlacesPartsWithinTheirEdges) {
  Picture dot = Plain(4, {0, 0, 0, 0});
  std::copy_n(Plain(1, {255, 0, 0, 255}).pixels.data(), 4, dot.At(2, 1));
  LayeredPicture layers(16, 16, {0, 0, 0, 0});
  layers.Add({dot, {}, {4, 4}, {-2, -1}});  // its quarter begins at (8, 4)
  EXPECT_EQ(At(layers, 10, 5), (Pixel{255, 0, 0, 255}));
  EXPECT_EQ(At(layers, 9, 5)[3] + At(layers, 2, 1)[3] + At(layers, 14, 13)[3], 0);

  LayeredPicture turned(4, 4, {0, 0, 0, 0});
  turned.Add({dot, {}, {1, 1}, {}, 90});
  EXPECT_EQ(At(turned, 1, 1), (Pixel{255, 0, 0, 255}));

  LayeredPicture painted(8, 8, {});
  painted.Add({Plain(2, {9, 9, 9, 255}), {}, {4, 4}, {-1, -1}});
  EXPECT_EQ(At(painted, 0, 7), (Pixel{9, 9, 9, 255})) << "a border with paint goes on";

  painted.Add({Plain(2, {7, 7, 7, 255}), {}, {3e38f, 3e38f}, {3e38f, 3e38f}, 45});  // as damaged packages say
  EXPECT_EQ(At(painted, 4, 4), (Pixel{7, 7, 7, 255}));
}
