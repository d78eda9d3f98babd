#include "wardrobe/packages/Outlines.h"

#include "wardrobe/packages/Space.h"

namespace {

using Tovani::Ozu::Outline;
constexpr int Sides = Outline::Sides, Rows = Outline::Rows;

// Cloth of different widths doesn't swing alike: what stands off leaves more room below.
void Measure(Outline& outline, const DressForm& form, Vec3 place) {
  const Vec3 p = InGame(place);
  const int row = int(std::floor((p.y - Outline::Bottom) / Outline::RowHeight));
  if (row < 0 || row >= Rows || Outline::IsOnArm(p)) return;
  const float off = std::hypot(place.x, place.z - form.Centre(place.y)) - form.Radius(form.AngleOf(place), place.y, 0);
  const float room = std::clamp(off * Scale * .6f, 0.f, .013f);
  const float angle = std::atan2(p.x, p.z - Outline::Axis) / (2 * Pi), radius = std::hypot(p.x, p.z - Outline::Axis);
  float& least = outline.At(row, int(std::round((angle - std::floor(angle)) * Sides)) % Sides);
  least = std::min(least, radius - room);
}

// Legs have no common outline: below the fork only what hangs counts.
void Measure(Outline& outline, const DressForm& form, const Piece& piece, bool presses) {
  for (const auto& [a, b, c] : piece.surface.triangles) {
    const auto at = [&](int i) { return piece.surface.points[std::size_t(i)].position; };
    const int steps = std::clamp(int(std::max((at(b) - at(a)).Length(), (at(c) - at(a)).Length()) / .08f), 1, 24);
    for (int i = 0; i <= steps; ++i)
      for (int k = 0; i + k <= steps; ++k) {
        const Vec3 place = at(a) + (at(b) - at(a)) * (float(i) / float(steps)) + (at(c) - at(a)) * (float(k) / float(steps));
        if (piece.hangs || presses || place.y > form.crotch + .1f) Measure(outline, form, place);
      }
  }
}

// A front that lies open is as narrow as its edges. What surrounds less than a third of her holds nothing together.
void CloseRow(Outline& outline, int row, bool presses) {
  if (presses) return;
  std::vector<int> sides;
  for (int side = 0; side < Sides; ++side)
    if (outline.At(row, side) < Outline::Free) sides.push_back(side);
  if (int(sides.size()) * 3 < Sides) {
    for (const int side : sides) outline.At(row, side) = Outline::Free;
    return;
  }
  for (std::size_t i = 0; i < sides.size(); ++i) {
    const int from = sides[i], gap = (sides[(i + 1) % sides.size()] - from + Sides) % Sides;
    if (gap > Sides / 3) continue;
    const float start = outline.At(row, from), end = outline.At(row, (from + gap) % Sides);
    for (int k = 1; k < gap; ++k) outline.At(row, (from + k) % Sides) = std::lerp(start, end, float(k) / float(gap));
  }
}

// Beyond its edges the cloth below springs out again.
void SpringOut(Outline& outline) {
  constexpr float Slope = 1.3f;
  const Outline measured = outline;
  for (int row = 0; row + 1 < Rows; ++row)  // not before it has left the hem, however she stands
    for (int side = 0; side < Sides; ++side) outline.At(row, side) = std::min(outline.At(row, side), measured.At(row + 1, side));
  const Outline cloth = outline;
  const auto spring = [&](int row, int side, int nextRow, int nextSide, float way) {
    if (nextRow < 0 || nextRow >= Rows || cloth.At(row, side) < Outline::Free) return;
    float& radius = outline.At(row, side);
    radius = std::min(radius, outline.At(nextRow, (nextSide + Sides) % Sides) + way * Slope);
  };
  for (int round = 0; round < 12; ++round)
    for (int row = 0; row < Rows; ++row)
      for (int side = 0; side < Sides; ++side) {
        spring(row, side, row + 1, side, Outline::RowHeight), spring(row, side, row - 1, side, Outline::RowHeight);
        spring(row, side, row, side - 1, .02f), spring(row, side, row, side + 1, .02f);
      }
}

}  // namespace

Outline OutlineOf(const Garment& garment, const DressForm& form) {
  Outline outline;
  if (garment.isCarried) return outline;
  for (const Piece& piece : garment.pieces) Measure(outline, form, piece, garment.presses);
  for (int row = 0; row < Rows; ++row) CloseRow(outline, row, garment.presses);
  SpringOut(outline);
  return outline;
}
