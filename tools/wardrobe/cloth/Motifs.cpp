#include "wardrobe/cloth/Motifs.h"

float Chance(int x, int y, int seed) {
  std::uint32_t h = std::uint32_t(x) * 374761393u + std::uint32_t(y) * 668265263u + std::uint32_t(seed) * 2246822519u;
  h = (h ^ (h >> 13)) * 1274126177u;
  h = (h ^ (h >> 15)) * 2246822519u;
  return float((h ^ (h >> 16)) & 0xFFFFFF) / 16777216.f;
}

float Noise(Vec2 at, int across, int up, int seed) {
  const float x = at.x * float(across), y = at.y * float(up);
  const int left = int(std::floor(x)), low = int(std::floor(y));
  const auto corner = [&](int dx, int dy) { return Chance((left + dx + across) % across, (low + dy + up) % up, seed); };
  const float u = SmoothStep(x - float(left), 0, 1), v = SmoothStep(y - float(low), 0, 1);
  return Lerp(Lerp(corner(0, 0), corner(1, 0), u), Lerp(corner(0, 1), corner(1, 1), u), v) * 2 - 1;
}

namespace {

Vec2 Apart(Vec2 a, Vec2 b) {  // the shortest way, over the picture's edges too
  const Vec2 d = a - b;
  return {d.x - std::round(d.x), d.y - std::round(d.y)};
}

}  // namespace

Scatter::Scatter(int count, int seed, bool isTurned) {
  for (int attempt = 0; int(spots_.size()) < count; ++attempt) {
    const Vec2 middle(Chance(attempt, 0, seed), Chance(attempt, 1, seed));
    if (std::ranges::any_of(spots_, [&](const Spot& spot) { return Apart(middle, spot.middle).Length() < room_ * 2; })) {
      room_ *= .995f;
      continue;
    }
    const float turn = isTurned ? Chance(attempt, 2, seed) * 2 * Pi : 0;
    spots_.push_back({middle, std::cos(turn), std::sin(turn)});
  }
}

Scatter::Near Scatter::To(Vec2 at) const {
  float nearest = 9, next = 9;
  int number = 0;
  for (std::size_t i = 0; i < spots_.size(); ++i) {
    const Vec2 d = Apart(at, spots_[i].middle);
    const float square = d.x * d.x + d.y * d.y;
    if (square < nearest) next = nearest, nearest = square, number = int(i);
    else next = std::min(next, square);
  }
  const Spot& spot = spots_[std::size_t(number)];
  const Vec2 d = Apart(at, spot.middle) / room_;
  return {
      {d.x * spot.cosine + d.y * spot.sine, d.y * spot.cosine - d.x * spot.sine}, (std::sqrt(next) - std::sqrt(nearest)) / room_, number};
}

float Blossom(Vec2 p, float radius) {
  return radius * (.6f + .4f * std::abs(std::cos(std::atan2(p.y, p.x) * 2.5f))) - p.Length();
}

float Lens(Vec2 p, float length, float width) {
  return width * (1 - Square(p.x / length)) - std::abs(p.y);
}

float Leaf(Vec2 p, Vec2 middle, float length, float turn) {
  const Vec2 d = p - middle;
  return Lens({d.x * std::cos(turn) + d.y * std::sin(turn), d.y * std::cos(turn) - d.x * std::sin(turn)}, length, length * .4f);
}
