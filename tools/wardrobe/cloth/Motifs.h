#pragma once
#include "wardrobe/geometry/Point.h"

// What cloth is painted with: shapes on a picture that repeats. Places run from 0 to 1, upward and to the right.

float Chance(int x, int y, int seed);                         // from 0 to 1, the same each time
float Noise(Vec2 at, int across, int up, int seed);           // smooth, from -1 to 1, with so many waves
inline float Noise(Vec2 at, int cells, int seed) { return Noise(at, cells, cells, seed); }

inline Color Shade(Color colour, float by) { return {colour.r * by, colour.g * by, colour.b * by, colour.a}; }
inline float Fraction(float x) { return x - std::floor(x); }
inline float Inside(float depth, float soft) { return std::clamp(depth / soft + .5f, 0.f, 1.f); }  // 1 well inside of a shape
inline float Bar(float at, float width, float soft = .02f) {  // in the middle of each whole number
  return Inside(width / 2 - std::abs(Fraction(at) - .5f), soft);
}

// Places all over the picture that keep away from each other.
class Scatter {
 public:
  Scatter(int count, int seed, bool isTurned = true);

  struct Near {
    Vec2 at;       // seen from the nearest place, in its own direction; motifs have room for a radius of 1
    float edge;    // how far it is to where another place is nearer
    int number;
  };
  Near To(Vec2 at) const;

 private:
  struct Spot {
    Vec2 middle;
    float cosine, sine;
  };
  std::vector<Spot> spots_;
  float room_ = .5f;
};

inline float Disc(Vec2 p, Vec2 middle, float radius) { return radius - (p - middle).Length(); }
float Blossom(Vec2 p, float radius);        // how deep inside its five petals
float Leaf(Vec2 p, Vec2 middle, float length, float turn);
float Lens(Vec2 p, float length, float width);  // pointed at both ends, along x
