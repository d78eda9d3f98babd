#pragma once
#include <cstddef>
#include <vector>

// A value over time through keys, bending as their tangents say. Before the first and after the last key it stands still.
class Curve {
 public:
  struct Key {
    float time = 0, value = 0;
    float inTangent = 0, outTangent = 0;  // value per time; both 0: the value rests for a moment at the key
    friend bool operator==(const Key&, const Key&) = default;
  };

  std::vector<Key> Keys;  // by time

  static Curve Linear() { return {{{0, 0, 1, 1}, {1, 1, 1, 1}}}; }
  static Curve EaseInOut() { return {{{0, 0}, {1, 1}}}; }

  float At(float time) const;  // without keys: 0
  float Length() const { return Keys.empty() ? 0 : Keys.back().time; }  // the time of the last key

  // Takes the corner out of a key: both its tangents become the mean of the slopes to its neighbours.
  void SmoothTangents(std::size_t key);
};
