#pragma once
#include "wardrobe/cloth/Cutting.h"
#include "wardrobe/cloth/Fabric.h"

struct Piece {
  Surface surface;  // its UVs in decimetres
  Fabric fabric;
  bool hangs = false;  // around the legs, and gives way to them
  std::vector<Vec3> normals = {};  // only where the light shall see another shape than there is
  bool isWritten = false;  // on a whole picture: to be read on both shoes
  std::function<Vec3(Vec3)> root = {};  // of what is at a place, on her skin: what covers it hides both
  bool isStarched = false;  // keeps its shape, whatever is worn over it
  bool isCord = false;  // keeps all its points, and both its sides move alike, or it would gape when she bends
  bool isCloud = false;  // an afro, which gives way to all that is worn in it or on it
};

// A product as it is worn.
struct Garment {
  using Cover = std::function<float(Vec3)>;

  std::vector<Piece> pieces;
  Cover covers;             // positive where it hides the skin at a place; none for what hides nothing
  bool isOpen = false;      // one sees what is worn below from the sides, though it covers a part of that
  bool presses = false;     // on what is worn below, without surrounding her: the ends of a scarf, a cape
  bool isOnSkin = false;    // swimwear: nothing is worn below but tights, which lie on her as closely
  bool isInHair = false;    // or on it: what an afro would swallow
  // A bag hangs from the bone "Bag". What is carried is made around the place where the hand holds it, at (0, 0, 0).
  std::string_view carriedBy = {};

  Garment& Add(Surface surface, const Fabric& fabric, bool hangs = false) {
    pieces.push_back({std::move(surface), fabric, hangs});
    return *this;
  }
  Garment& Add(Garment other);  // worn together: its pieces, and what it covers
  // So close that no coat presses it into her: her skin gives way to nothing, either.
  Garment& AddOnSkin(Surface surface, const Fabric& fabric) {
    pieces.push_back({.surface = std::move(surface), .fabric = fabric, .root = [](Vec3 place) { return place; }, .isStarched = true});
    return *this;
  }
};

// In another cloth where `where` is positive, as far as the garment is made of this one. Sewn on top, it would sink in below a jacket.
Garment Patched(Garment garment, const Surface::Level& where, const Fabric& cloth, const Fabric& other);
// The same for a line, on both sides of where `beside` is zero.
Garment Lined(Garment garment, const Surface::Level& beside, float half, const Fabric& cloth, const Fabric& other);
// And for her right half.
Garment Halved(Garment garment, const Fabric& cloth, const Fabric& other);

using Maker = Garment (*)(const DressForm& form, const Order& order);

// Each kind of product stands in a file of its own, and says there which categories of the table it makes:
//   const Makes dresses({1}, MakeDress);
struct Makes {
  Makes(std::initializer_list<int> categories, Maker maker);
};

bool CanMake(const Order& order);  // whether its category is worn as a shape
Garment MakeGarment(const DressForm& form, const Order& order);

// Cut like another kind of product.
inline Order As(int category, Order order) {
  order.category = category;
  return order;
}
inline Order AsCoat(const Order& order) { return As(7, order); }    // dresses and robes
inline Order AsDress(const Order& order) { return As(1, order); }  // nightgowns
