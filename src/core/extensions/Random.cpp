#include "core/extensions/Random.h"

#include <algorithm>
#include <random>

namespace Random {

float Value() {
  static std::mt19937_64 generator{std::random_device{}()};
  return float(std::uniform_real_distribution<double>()(generator));
}

float Range(float min, float max) { return (max - min) * Value() + min; }
int Range(int min, int max) { return Between(Value(), min, max); }

int Between(float fraction, int min, int max) {
  const float drawn = fraction * (float(max) - float(min)) + float(min);
  if (max <= min) return int(drawn);
  return int(std::clamp(double(drawn), double(min), max - 1.0));  // a fraction can round up to 1, and a sum to max
}

}  // namespace Random
