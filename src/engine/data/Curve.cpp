#include "engine/data/Curve.h"

#include <algorithm>
#include <cmath>

#include "base/Require.h"

#include "base/Require.h"

namespace {

float SlopeBetween(const CurveKey& a, const CurveKey& b) { return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0; }

// The cubic that meets both keys with their slopes.
float Between(const CurveKey& a, const CurveKey& b, float time) {
  const float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.outTangent + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * span * b.inTangent;
}

float SlopeBetween(const Curve::Key& a, const Curve::Key& b) {
  return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
}

}  // namespace

Curve::Curve(std::vector<CurveKey> keys) : keys_(std::move(keys)) {
  std::erase_if(keys_, [](const CurveKey& key) { return !std::isfinite(key.time); });
  std::ranges::stable_sort(keys_, {}, &CurveKey::time);
}

void Curve::Add(CurveKey key) {
  if (std::isfinite(key.time)) keys_.insert(std::ranges::upper_bound(keys_, key.time, {}, &CurveKey::time), key);
}

void Curve::SmoothTangents(std::size_t key) {
  Require(key < keys_.size(), "the curve has such a key");
  const bool first = key == 0, last = key + 1 == keys_.size();
  const float before = first ? 0 : SlopeBetween(keys_[key - 1], keys_[key]);
  const float after = last ? 0 : SlopeBetween(keys_[key], keys_[key + 1]);
  keys_[key].inTangent = keys_[key].outTangent = first || last ? before + after : (before + after) / 2;
}

float Curve::At(float time) const {
  if (keys_.empty()) return 0;
  const auto next = std::ranges::upper_bound(keys_, time, {}, &CurveKey::time);
  if (next == keys_.begin()) return next->value;
  if (next == keys_.end()) return keys_.back().value;
  return Between(next[-1], *next, time);
}

void Curve::SmoothTangents(std::size_t key) {
  Require(key < Keys.size(), "the curve has such a key");
  const bool isFirst = key == 0, isLast = key + 1 == Keys.size();
  const float before = isFirst ? 0 : SlopeBetween(Keys[key - 1], Keys[key]);
  const float after = isLast ? 0 : SlopeBetween(Keys[key], Keys[key + 1]);
  Keys[key].inTangent = Keys[key].outTangent = isFirst || isLast ? before + after : (before + after) / 2;
}
