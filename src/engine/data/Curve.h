#pragma once
#include <cstddef>
#include <vector>

// A moment of a curve: its value there, and the slopes with which the curve arrives and leaves.
struct CurveKey {
  float time = 0, value = 0, inTangent = 0, outTangent = 0;
  friend constexpr bool operator==(const CurveKey&, const CurveKey&) = default;
};

// A value that changes over time: smooth between its keys, still before the first and after the last.
class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys);  // in any order; keys without a finite time are left out

  static Curve Linear() { return Curve({{0, 0, 1, 1}, {1, 1, 1, 1}}); }
  static Curve EaseInOut() { return Curve({{0, 0}, {1, 1}}); }

  const std::vector<CurveKey>& Keys() const { return keys_; }
  bool IsEmpty() const { return keys_.empty(); }
  float Length() const { return keys_.empty() ? 0 : keys_.back().time; }  // the time of the last key

  void Add(CurveKey key);
  // Lets the curve pass through a key without a corner: both its slopes become the mean of those to its neighbours.
  void SmoothTangents(std::size_t key);

  float At(float time) const;  // without keys: 0
  float Length() const { return Keys.empty() ? 0 : Keys.back().time; }  // the time of the last key

  // Takes the corner out of a key: both its tangents become the mean of the slopes to its neighbours.
  void SmoothTangents(std::size_t key);
};
