#include "wardrobe/paint/Relief.h"

#include <random>

#include "wardrobe/geometry/Point.h"

void Relief::Raise(const Mask& where, float by) {
  for (int y = 0; y < area_.height; ++y)
    for (int x = 0; x < area_.width; ++x) heights_[std::size_t(y * area_.width + x)] += where.At(x, y) * by;
}

void Relief::Roughen(const Mask& where, float by) {
  constexpr int Size = 2;  // pixels for each pore
  std::minstd_rand random(7);
  std::vector<float> pores(heights_.size());
  for (float& pore : pores) pore = float(random() % 1000) / 1000;
  for (int y = 0; y < area_.height; ++y)
    for (int x = 0; x < area_.width; ++x)
      heights_[std::size_t(y * area_.width + x)] += where.At(x, y) * by * pores[std::size_t(y * area_.width + x / Size)];
}

float Relief::At(int x, int y) const {
  return heights_[std::size_t(std::clamp(y, 0, area_.height - 1) * area_.width + std::clamp(x, 0, area_.width - 1))];
}

Picture Relief::Painted() const {
  Picture picture(area_.width, area_.height);
  const Vec2 perLength = area_.PixelsPer(1);
  const auto leaning = [](float slope) { return std::uint8_t(std::clamp(.5f - slope / 4, .02f, .98f) * 255 + .5f); };
  for (int y = 0; y < area_.height; ++y)
    for (int x = 0; x < area_.width; ++x) {
      std::uint8_t* pixel = picture.At(x, y);
      std::fill_n(pixel, 3, leaning((At(x, y + 1) - At(x, y - 1)) * perLength.y));
      pixel[3] = leaning((At(x + 1, y) - At(x - 1, y)) * perLength.x);
    }
  return picture;
}
