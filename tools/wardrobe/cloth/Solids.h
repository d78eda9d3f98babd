#pragma once
#include "wardrobe/cloth/Ground.h"
#include "wardrobe/garments/Garment.h"
#include "wardrobe/paint/Shapes.h"

// Things that keep their shape: bags, hats, gems, and what hangs on chains. They are made around (0, 0, 0), facing along z, and
// then put where they belong.

// How a thing grows from one outline to the next: x to the side, y up, the outline's y to the front.
struct Level {
  float height = 0;
  Vec2 size{1, 1};  // as a share of the outline
  float inset = 0;  // and how far inside of that
};
Surface Stacked(const Shape& outline, const std::vector<Level>& levels);

// An outline as seen from the front, with thickness and a rounded rim.
struct Bulge {
  float thick = .06f, rim = .02f;
  float dome = 0;  // how much further it stands out in the middle, in front and behind
};
Surface Solid(const Shape& outline, const Bulge& relief = {});
inline Shape Drawn(const Shape& through) { return Curve(through, true, 4); }  // an outline with soft corners

Surface Plate(Vec2 size);  // flat, with the whole of a picture on it
Surface Ball(float radius, int sides);
inline Surface Ball(float radius) { return Ball(radius, 2 * int(42 * std::sqrt(radius))); }  // round, even where it fills a picture
Surface Gem(float radius, float above, float below, int sides = 6);  // pointed at both ends, widest at 0
Surface Hoop(Vec2 radii, float thick, int sides = 20);  // lies like a solid's rim
std::array<Surface, 2> Peony(float size);  // a full flower that looks along z: its outermost petals, and those of every other ring
Piece Faceted(const Surface& thing, const Fabric& fabric);  // cut like a gem: each triangle takes the light on its own

// ---- along a line. Each thing there moves as one with the skin that it lies on.
Path Evenly(const Path& path, float step);
Surface Beads(const Path& places, const std::function<float(std::size_t)>& radius, int sides = 8);
// Links that hold each other; every other one stands on its edge. `out` says which way the others face.
Surface Chain(const Path& path, float link, float thick, const std::function<Vec3(Vec3)>& out);

// ---- and onto her
Surface Placed(Surface thing, Vec3 place, const Quaternion& turn = {});
Surface Moving(Surface thing, const Weights& weights);
Surface MovingWithSkin(const DressForm& form, Surface thing);  // by what lies below each part
Surface Pinned(Surface thing, const Ground::Spot& spot);       // facing away from there
Surface AsPair(const Surface& left);                           // with its mirror image on her right
