#include "wardrobe/packages/Bands.h"

#include <algorithm>
#include <bit>

namespace {

bool IsPlain(const Picture& picture) {
  for (std::size_t i = 4; i < picture.pixels.size(); ++i)
    if (picture.pixels[i] != picture.pixels[i - 4]) return false;
  return true;
}

Picture Resized(Picture picture, int width, int height) {  // halves first: a single step would pass over pixels
  while (picture.width >= width * 2 && picture.height >= height * 2) picture = Scaled(picture, picture.width / 2, picture.height / 2);
  return picture.width == width && picture.height == height ? picture : Scaled(picture, width, height);
}

}  // namespace

Bands::Bands(const Garment& garment) {
  for (const Piece& piece : garment.pieces)
    if (NumberOf(piece.fabric) == fabrics_.size()) fabrics_.push_back(piece.fabric);
  for (const Fabric& fabric : fabrics_) width_ = std::max(width_, fabric.picture->width), height_ = std::max(height_, fabric.picture->height);
  count_ = int(std::bit_ceil(fabrics_.size()));
  if (!HasOne()) height_ = std::max(height_, 512);
}

std::size_t Bands::NumberOf(const Fabric& fabric) const {
  const auto same = [&](const Fabric& other) { return other.picture == fabric.picture || other.picture->pixels == fabric.picture->pixels; };
  return std::size_t(std::ranges::find_if(fabrics_, same) - fabrics_.begin());
}

Picture Bands::Painted() const {
  if (HasOne()) return *fabrics_[0].picture;
  Picture whole(width_, height_);
  const int band = height_ / count_, inner = band - 2 * Spare;
  for (std::size_t i = 0; i < fabrics_.size(); ++i) {
    const Picture part = Resized(*fabrics_[i].picture, width_, inner);
    for (int row = 0; row < band; ++row)
      std::copy_n(part.At(0, (row - Spare + inner) % inner), width_ * 4, whole.At(0, int(i) * band + row));
  }
  return whole;
}

Surface Bands::Laid(const Piece& piece) const {
  Surface cloth = piece.surface;
  for (Point& point : cloth.points) point.uv = point.uv / piece.fabric.size;
  if (HasOne() || cloth.points.empty()) return cloth;
  const float band = 1 / float(count_), start = band * float(NumberOf(piece.fabric)), spare = float(Spare) / float(height_);
  if (IsPlain(*piece.fabric.picture)) {
    for (Point& point : cloth.points) point.uv.y = start + band / 2;
    return cloth;
  }
  const auto [least, most] = std::ranges::minmax(cloth.points, {}, [](const Point& p) { return p.uv.y; });
  const int first = int(std::floor(least.uv.y + 1e-6f)), last = int(std::floor(most.uv.y - 1e-6f));
  Surface result;
  for (int row = first; row <= last; ++row) {
    Surface strip = first == last ? cloth : cloth.Cut([&](const Point& p) { return p.uv.y - float(row); }).Cut([&](const Point& p) { return float(row + 1) - p.uv.y; });
    for (Point& point : strip.points) point.uv.y = start + spare + std::clamp(point.uv.y - float(row), 0.f, 1.f) * (band - 2 * spare);
    result.Add(strip);
  }
  return result;
}
