#include "wardrobe/packages/Bands.h"

#include <algorithm>

namespace {

bool IsPlain(const Picture& picture) {
  for (std::size_t i = 4; i < picture.pixels.size(); ++i)
    if (picture.pixels[i] != picture.pixels[i - 4]) return false;
  return true;
}

Picture Resized(Picture picture, int width, int height) {  // halves first: a single step would pass over pixels
  const auto next = [](int now, int wanted) { return now >= wanted * 2 ? now / 2 : wanted; };
  while (picture.width != width || picture.height != height)
    picture = Scaled(picture, next(picture.width, width), next(picture.height, height));
  return picture;
}

}  // namespace

Bands::Bands(const Garment& garment) {
  for (const Piece& piece : garment.pieces)
    if (NumberOf(piece.fabric) == fabrics_.size()) fabrics_.push_back(piece.fabric);
  for (const Fabric& fabric : fabrics_)
    width_ = std::max(width_, fabric.picture->width), height_ = std::max(height_, fabric.picture->height);
  if (HasOne()) return;
  height_ = std::max(height_, 512);
  ShareOut();
}

// Plain colours need little room, and leave the rest to patterns.
void Bands::ShareOut() {
  const int count = int(fabrics_.size()),
            plain = int(std::ranges::count_if(fabrics_, [](const Fabric& fabric) { return IsPlain(*fabric.picture); }));
  const int low = plain == count ? height_ / count : std::clamp(height_ / (2 * count), 20, 32);
  const int high = (height_ - plain * low) / std::max(1, count - plain);
  for (const Fabric& fabric : fabrics_) starts_.push_back(starts_.back() + (IsPlain(*fabric.picture) ? low : high) / 4 * 4);
  starts_.back() = height_;
}

std::size_t Bands::NumberOf(const Fabric& fabric) const {
  const auto same = [&](const Fabric& other) { return other.picture == fabric.picture || other.picture->pixels == fabric.picture->pixels; };
  return std::size_t(std::ranges::find_if(fabrics_, same) - fabrics_.begin());
}

Picture Bands::Painted() const {
  if (HasOne()) return *fabrics_[0].picture;
  Picture whole(width_, height_);
  for (std::size_t i = 0; i < fabrics_.size(); ++i) {
    const int band = starts_[i + 1] - starts_[i], spare = Spare(band), inner = band - 2 * spare;
    const Picture part = Resized(*fabrics_[i].picture, width_, inner);
    for (int row = 0; row < band; ++row)  // the spare rows may be more than the others
      std::copy_n(part.At(0, ((row - spare) % inner + inner) % inner), width_ * 4, whole.At(0, starts_[i] + row));
  }
  return whole;
}

Surface Bands::Laid(const Piece& piece) const {
  Surface cloth = piece.surface;
  for (Point& point : cloth.points) point.uv = point.uv / piece.fabric.size;
  if (HasOne() || cloth.points.empty()) return cloth;
  const std::size_t number = NumberOf(piece.fabric);
  const float start = float(starts_[number]) / float(height_), band = float(starts_[number + 1]) / float(height_) - start,
              spare = float(Spare(starts_[number + 1] - starts_[number])) / float(height_);
  if (IsPlain(*piece.fabric.picture)) {  // one spot of it: seen from the side, a longer way would end in smaller copies of all bands
    for (Point& point : cloth.points) point.uv = {0, start + band / 2};
    return cloth;
  }
  const auto [least, most] = std::ranges::minmax(cloth.points, {}, [](const Point& p) { return p.uv.y; });
  const int first = int(std::floor(least.uv.y + 1e-6f)), last = int(std::floor(most.uv.y - 1e-6f));
  Surface result;
  for (int row = first; row <= last; ++row) {
    Surface strip = first == last ? cloth : cloth.Cut([&](const Point& p) { return p.uv.y - float(row); }).Cut([&](const Point& p) {
      return float(row + 1) - p.uv.y;
    });
    for (Point& point : strip.points) point.uv.y = start + spare + std::clamp(point.uv.y - float(row), 0.f, 1.f) * (band - 2 * spare);
    result.Add(strip);
  }
  return result;
}
