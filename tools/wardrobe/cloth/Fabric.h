#pragma once
#include <memory>

#include "engine/data/Picture.h"
#include "wardrobe/Order.h"

// How a surface takes the light, as the second UVs of a package say it.
namespace Sheen {
constexpr float Velvet = .65f, Matte = 0, Skin = .3f, Lips = .5f, Waxed = .7f, Silk = .8f, Satin = 1, Hair = 2;  // metal shines like satin
}

// What a piece is made of. Its picture repeats in both directions and has its colours in it.
struct Fabric {
  std::shared_ptr<const Picture> picture;
  float size = 2;          // decimetres for one repeat
  float sheen = Sheen::Matte;
  bool isSheer = false;    // skin shows through; otherwise it is there or not
};

// By the words of the garment table. Different pieces of one product share a picture when they share the fabric.
Fabric MakeFabric(std::string_view fabric, std::string_view pattern, Color main, Color second);
Fabric Plain(std::string_view fabric, Color colour);
const Fabric& Gold();  // what clasps, buttons and beads are made of where the table doesn't say it
const Fabric& Silver();
const Fabric& Pearl();
Fabric MainFabric(const Order& order);
Fabric BandFabric(const Order& order, float height);  // for belts: of a rainbow or a large picture, the colour at that height
Fabric LiningFabric(const Order& order);  // below cloth that skin shows through
Fabric LinedFabric(const Order& order);   // both as one: two surfaces come through each other where a jacket draws them in
Fabric TrimFabric(const Order& order);  // the second colour: metal where the trim says so, satin elsewhere
