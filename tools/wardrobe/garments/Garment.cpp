#include "wardrobe/garments/Garment.h"

#include "base/Require.h"

Garment& Garment::Add(Garment other) {
  std::ranges::move(other.pieces, std::back_inserter(pieces));
  if (!covers) covers = std::move(other.covers);
  else if (other.covers) covers = [mine = std::move(covers), more = std::move(other.covers)](Vec3 p) { return std::max(mine(p), more(p)); };
  return *this;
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
