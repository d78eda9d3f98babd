#pragma once
#include "wardrobe/cloth/DressForm.h"
#include "wardrobe/cloth/Prints.h"

// How garments are cut: fitted pieces from the suit, columns of cloth that hang, bands and cords along lines, turned forms.

// The suit, moved outward by `ease` and drawn taut in `smooth` rounds. With `hang`, cloth falls from a height, usually
// that of the bust, and may get narrower by that much for each dm.
Surface Fitted(const DressForm& form, float ease, int smooth, std::optional<float> hang = {}, std::optional<float> from = {});
constexpr float AsSheNarrows = 99;  // taut around her, and no looser below

// What surrounds her and ends at a height: a skirt begins exactly there, and moves with it.
class Ring {
 public:
  Ring(const DressForm& form, const Surface& cloth, float height);
  float Radius(float angle) const;      // how far the cloth lies from the axis
  float Widening(float angle) const;    // and how much farther for each dm that it falls
  Weights WeightsAt(float angle) const;

 private:
  std::array<float, 97> radii_, widening_;
  std::array<Weights, 97> weights_;
};

struct ColumnCut {
  float ease = .06f;
  std::optional<float> slope;                       // how much it may narrow for each dm; without one it follows the body
  float flare = 0, flareFrom = 0, power = 1.4f;     // extra radius at the hem, and where it begins
  int folds = 0;
  float depth = 0, start = .15f, phase = 0;         // of the folds: at the hem, and where they begin
  bool isPleated = false;                           // pressed, with a long and a short side
  int columns = 120, rows = 44;
  float train = 0;                                  // how far the hem trails behind
  std::function<float(float y)> profile;            // a radius that it has at least
  const Surface* follow = nullptr;                  // what it is sewn to
};
using Hem = std::function<float(float angle)>;
Surface Column(const DressForm& form, float top, const Hem& hem, const ColumnCut& cut);
inline Surface Column(const DressForm& form, float top, float hem, const ColumnCut& cut) {
  return Column(form, top, [hem](float) { return hem; }, cut);
}

// So that light runs on over the seam between a column and the piece that it follows.
std::vector<Vec3> NormalsBelow(const Ring& seam, float top, const Surface& column);

using Path = std::vector<Vec3>;
Path Curved(const Path& through, int steps = 16, bool isClosed = false);  // a smooth line through these places
// How far each place lies from the beginning. With `bend` turns count, too: so much for each radian.
std::vector<float> Lengths(const Path& path, float bend = 0);
Path Even(const Path& path, int count, float bend = 0);  // the same line with places at equal distances

struct Strip {
  bool isClosed = false;
  std::optional<Weights> weights;         // all of it moves as one; otherwise with the skin below
  std::function<Weights(Vec3)> weightsAt;  // or with something else, such as the cloth below
};
// A flat strip with rounded edges; `across` gives its width direction.
Surface Band(const DressForm& form, const Path& path, const std::function<Vec3(std::size_t)>& across, float width, float thick = .03f,
             const Strip& strip = {});
Surface Band(const DressForm& form, const Path& path, Vec3 across, float width, float thick = .03f, const Strip& strip = {});
// A round cord; thickness may change from place to place.
Surface Cord(const DressForm& form, const Path& path, const std::function<float(std::size_t)>& radius, int sides = 8,
             const Strip& strip = {});
Surface Cord(const DressForm& form, const Path& path, float radius, int sides = 8, const Strip& strip = {});

// A surface of revolution from (radius, height) pairs: hats, heels, beads, buttons.
struct Turned {
  Vec3 centre;
  Quaternion turn;
  std::optional<Weights> weights;  // otherwise those of the skin below
  int sides = 40;
  Vec2 squeeze{1, 1};              // sideways and in depth
};
Surface Lathe(const DressForm& form, const std::vector<Vec2>& profile, const Turned& turned);

// Gives a piece of the suit its UVs in decimetres, without triangles that run across the seam.
enum class Unrolling { Trunk, Sleeve, Leg };
Surface Unrolled(const DressForm& form, const Surface& piece, Unrolling kind);

// Legs and shoes: a pattern with this repeat goes around a whole number of times, in about so much cloth, and runs on over the seam.
void FitAround(Surface& leg, float repeat, float around = LegCloth);
void RunOverInstep(const DressForm& form, Surface& leg);  // patterns go on to her toes, where heights hardly change
