#include "wardrobe/paint/Canvas.h"

#include <algorithm>

#include "wardrobe/geometry/Point.h"

Vec2 Area::PixelsPer(float length) const {
  return isOnItsSide ? Vec2(length / span.y * float(width), length / span.x * float(height))
                     : Vec2(length / span.x * float(width), length / span.y * float(height));
}

Vec2 Area::PixelOf(Vec2 place) const {
  const Vec2 share((place.x - corner.x) / span.x, (place.y - corner.y) / span.y);
  return isOnItsSide ? Vec2(share.y * float(width), share.x * float(height)) : Vec2(share.x * float(width), share.y * float(height));
}

std::vector<Shape> OnBothSides(std::vector<Shape> shapes) {
  for (std::size_t i = 0, count = shapes.size(); i < count; ++i) {
    Shape other = shapes[i];
    for (Vec2& place : other) place.x = -place.x;
    shapes.push_back(std::move(other));
  }
  return shapes;
}

Mask::Mask(const Area& area, const std::vector<Shape>& shapes, float blur) : area_(area), values_(std::size_t(area.width * area.height)) {
  for (const Shape& shape : shapes) Fill(shape);
  if (blur > 0) Blur(area.PixelsPer(blur));
}

namespace {

using Crossings = std::vector<std::pair<float, int>>;  // x, and whether the outline goes up or down there

void FindCrossings(Crossings& crossings, const Shape& corners, float height) {
  crossings.clear();
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vec2 a = corners[i], b = corners[(i + 1) % corners.size()];
    if ((a.y <= height) != (b.y <= height)) crossings.push_back({a.x + (height - a.y) / (b.y - a.y) * (b.x - a.x), a.y < b.y ? 1 : -1});
  }
  std::ranges::sort(crossings);
}

// Adds to each pixel of a row how much of it lies inside. At both ends that is a part.
void Cover(std::vector<float>& row, const Crossings& crossings, int width) {
  int around = 0;
  for (std::size_t i = 0; i + 1 < crossings.size(); ++i) {
    around += crossings[i].second;
    if (around == 0) continue;
    const float from = std::clamp(crossings[i].first, 0.f, float(width)), to = std::clamp(crossings[i + 1].first, 0.f, float(width));
    for (int x = int(from); x < width && float(x) < to; ++x) row[std::size_t(x)] += std::min(to, float(x + 1)) - std::max(from, float(x));
  }
}

}  // namespace

// A few lines through each row of pixels say how much of them the shape covers.
void Mask::Fill(const Shape& shape) {
  constexpr int Lines = 5;
  Shape corners;
  float low = 1e9f, high = -1e9f;
  for (const Vec2 place : shape) {
    corners.push_back(area_.PixelOf(place));
    low = std::min(low, corners.back().y), high = std::max(high, corners.back().y);
  }
  std::vector<float> row(std::size_t(area_.width) + 1);
  Crossings crossings;
  for (int y = std::max(0, int(low)); y < std::min(area_.height, int(high) + 1); ++y) {
    std::ranges::fill(row, 0.f);
    for (int line = 0; line < Lines; ++line) {
      FindCrossings(crossings, corners, float(y) + (float(line) + .5f) / Lines);
      Cover(row, crossings, area_.width);
    }
    for (int x = 0; x < area_.width; ++x) At(x, y) = std::max(At(x, y), std::min(1.f, row[std::size_t(x)] / Lines));
  }
}

// Each value follows its neighbours, forward and backward; three times that is as good as a bell curve.
void Mask::Blur(Vec2 pixels) {
  constexpr float Rounds = 3;
  const auto follow = [](float sigma) { return (std::sqrt(Rounds * Rounds + 2 * Rounds * sigma * sigma) - Rounds) / (sigma * sigma); };
  const float across = follow(pixels.x), up = follow(pixels.y);
  const int width = area_.width, height = area_.height;
  for (int round = 0; round < int(Rounds); ++round) {
    for (int y = 0; y < height; ++y) {
      for (int x = 1; x < width; ++x) At(x, y) = Lerp(At(x - 1, y), At(x, y), across);
      for (int x = width - 2; x >= 0; --x) At(x, y) = Lerp(At(x + 1, y), At(x, y), across);
    }
    for (int y = 1; y < height; ++y)
      for (int x = 0; x < width; ++x) At(x, y) = Lerp(At(x, y - 1), At(x, y), up);
    for (int y = height - 2; y >= 0; --y)
      for (int x = 0; x < width; ++x) At(x, y) = Lerp(At(x, y + 1), At(x, y), up);
  }
}

Mask operator*(Mask mask, const Mask& other) {
  for (std::size_t i = 0; i < mask.values_.size(); ++i) mask.values_[i] *= other.values_[i];
  return mask;
}

Mask operator*(Mask mask, float by) {
  for (float& value : mask.values_) value = std::min(1.f, value * by);
  return mask;
}

Mask Either(Mask mask, const Mask& other) {
  for (std::size_t i = 0; i < mask.values_.size(); ++i) mask.values_[i] = std::max(mask.values_[i], other.values_[i]);
  return mask;
}

Mask Mask::Inverted() const {
  Mask mask = *this;
  for (float& value : mask.values_) value = 1 - value;
  return mask;
}

Canvas::Canvas(const Area& area, Color ground) : Canvas(area, ground, ground) {}

Canvas::Canvas(const Area& area, Color top, Color bottom) : area_(area), colours_(std::size_t(area.width * area.height)) {
  for (int y = 0; y < area.height; ++y) {
    const Color c = Lerp(bottom, top, (float(y) + .5f) / float(area.height));
    std::fill_n(&At(0, y), area.width, Vec4{c.r * c.a, c.g * c.a, c.b * c.a, c.a});
  }
}

namespace {

void Cover(Vec4& under, Color colour, float share) {
  const float rest = 1 - share;
  under = {under.x * rest + colour.r * share, under.y * rest + colour.g * share, under.z * rest + colour.b * share, under.w * rest + share};
}

}  // namespace

void Canvas::Lay(const Mask& mask, Color colour, float strength) {
  for (int y = 0; y < area_.height; ++y)
    for (int x = 0; x < area_.width; ++x)
      if (const float share = mask.At(x, y) * strength; share > 0) Cover(At(x, y), colour, share);
}

void Canvas::Lay(const Picture& picture, int left, int bottom, float opacity) {
  for (int y = std::max(0, -bottom); y < std::min(picture.height, area_.height - bottom); ++y)
    for (int x = std::max(0, -left); x < std::min(picture.width, area_.width - left); ++x) {
      const std::uint8_t* p = picture.At(x, y);
      Cover(At(left + x, bottom + y), {float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255}, float(p[3]) / 255 * opacity);
    }
}

void Canvas::Tint(Color by) {
  for (Vec4& c : colours_) c = {c.x * by.r, c.y * by.g, c.z * by.b, c.w * by.a};
}

void Canvas::Tint(const Mask& mask, Vec3 by) {
  for (int y = 0; y < area_.height; ++y)
    for (int x = 0; x < area_.width; ++x) {
      Vec4& c = At(x, y);
      const float share = mask.At(x, y);
      c = {c.x * Lerp(1, by.x, share), c.y * Lerp(1, by.y, share), c.z * Lerp(1, by.z, share), c.w};
    }
}

void Canvas::Keep(const Mask& mask, float strength) {
  for (int y = 0; y < area_.height; ++y)
    for (int x = 0; x < area_.width; ++x) {
      Vec4& c = At(x, y);
      const float share = mask.At(x, y) * strength;
      c = {c.x * share, c.y * share, c.z * share, c.w * share};
    }
}

// With a little grain: slow changes of colour would show as stripes once the picture is packed.
Picture Canvas::Painted() const {
  constexpr float Grain = 3.f / 255;
  Picture picture(area_.width, area_.height);
  std::uint8_t* pixel = picture.pixels.data();
  std::uint32_t random = 1;
  for (const Vec4& c : colours_) {
    random = random * 1664525 + 1013904223;
    const float grain = (float(random >> 24) / 255 - .5f) * Grain, whole = std::max(c.w, 1e-6f);
    for (const float part : {c.x / whole + grain, c.y / whole + grain, c.z / whole + grain, c.w})
      *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255 + .5f);
  }
  return picture;
}
