#include "wardrobe/garments/Garment.h"

#include "base/Require.h"

Garment& Garment::Add(Garment other) {
  std::ranges::move(other.pieces, std::back_inserter(pieces));
  if (!covers) covers = std::move(other.covers);
  else if (other.covers) covers = [mine = std::move(covers), more = std::move(other.covers)](Vec3 p) { return std::max(mine(p), more(p)); };
  return *this;
}

Garment Halved(Garment garment, const Fabric& cloth, const Fabric& other) {
  std::vector<Piece> right;
  for (Piece& piece : garment.pieces) {
    if (piece.fabric.picture->pixels != cloth.picture->pixels) continue;
    right.push_back({piece.surface.Cut([](const Point& p) { return -p.position.x; }), other, piece.hangs});
    piece = {piece.surface.Cut([](const Point& p) { return p.position.x; }), cloth, piece.hangs};
  }
  std::ranges::move(right, std::back_inserter(garment.pieces));
  return garment;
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
