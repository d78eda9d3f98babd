#include "wardrobe/garments/Garment.h"

#include "base/Require.h"

Garment& Garment::Add(Garment other) {
  std::ranges::move(other.pieces, std::back_inserter(pieces));
  if (!covers) covers = std::move(other.covers);
  else if (other.covers) covers = [mine = std::move(covers), more = std::move(other.covers)](Vec3 p) { return std::max(mine(p), more(p)); };
  return *this;
}

namespace {

// Lit as the whole piece is: its normals travel in place of the skin, which nobody asks for any more.
Piece PartOf(Piece piece, const Surface::Level& where) {
  std::vector<Point>& points = piece.surface.points;
  if (piece.normals.empty()) piece.normals = piece.surface.Normals();
  for (std::size_t i = 0; i < points.size(); ++i) points[i].skin = piece.normals[i];
  piece.surface = piece.surface.Carved(where, 1);
  piece.normals.clear();
  for (const Point& point : piece.surface.points) piece.normals.push_back(Unit(point.skin));
  return piece;
}

}  // namespace

Garment Patched(Garment garment, const Surface::Level& where, const Fabric& cloth, const Fabric& other) {
  std::vector<Piece> patches;
  for (Piece& piece : garment.pieces) {
    if (piece.fabric.picture->pixels != cloth.picture->pixels) continue;
    patches.push_back(PartOf(piece, where));
    patches.back().fabric = other;
    piece = PartOf(std::move(piece), [&](const Point& p) { return -where(p); });
  }
  std::ranges::move(patches, std::back_inserter(garment.pieces));
  return garment;
}

Garment Lined(Garment garment, const Surface::Level& beside, float half, const Fabric& cloth, const Fabric& other) {
  std::vector<Piece> pieces;
  for (Piece& piece : garment.pieces) {
    if (piece.fabric.picture->pixels != cloth.picture->pixels) {
      pieces.push_back(std::move(piece));
      continue;
    }
    const Piece rest = PartOf(piece, [&](const Point& p) { return beside(p) + half; });
    pieces.push_back(PartOf(rest, [&](const Point& p) { return half - beside(p); }));
    pieces.back().fabric = other;
    pieces.push_back(PartOf(rest, [&](const Point& p) { return beside(p) - half; }));
    pieces.push_back(PartOf(std::move(piece), [&](const Point& p) { return -half - beside(p); }));
  }
  garment.pieces = std::move(pieces);
  return garment;
}

Garment Halved(Garment garment, const Fabric& cloth, const Fabric& other) {
  return Patched(std::move(garment), [](const Point& p) { return -p.position.x; }, cloth, other);
}

namespace {

std::map<int, Maker>& Makers() {
  static std::map<int, Maker> makers;
  return makers;
}

}  // namespace

Makes::Makes(std::initializer_list<int> categories, Maker maker) {
  for (const int category : categories) Makers()[category] = maker;
}

bool CanMake(const Order& order) { return Makers().contains(order.category); }

Garment MakeGarment(const DressForm& form, const Order& order) {
  const auto maker = Makers().find(order.category);
  Require(maker != Makers().end(), "somebody makes products of this category");
  return maker->second(form, order);
}
