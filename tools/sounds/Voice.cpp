#include "Voice.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>

namespace {

const std::vector<Voice> voices = {
    {"bell", {{1, 0.6f, 0.5f}, {2, 0.22f, 0.35f}, {3.01f, 0.08f, 0.2f}, {4.2f, 0.03f, 0.08f}}},
    {"glass", {{1, 0.6f, 0.22f}, {2.76f, 0.07f, 0.1f}, {5.4f, 0.02f, 0.04f}}},
    {"coin", {{1, 0.3f, 0.09f}, {1.51f, 0.2f, 0.07f}, {2.9f, 0.05f, 0.03f}}},
    {"harp", {{1, 0.6f, 0.4f}, {2, 0.25f, 0.25f}, {3, 0.1f, 0.15f}, {4, 0.04f, 0.08f}}},
    {"piano", {{1, 0.5f, 0.9f}, {2, 0.2f, 0.5f}, {3, 0.08f, 0.3f}, {4, 0.04f, 0.2f}, {5, 0.02f, 0.1f}}, 0.006f},
    {"bass", {{1, 0.6f, 0.5f}, {2, 0.3f, 0.3f}, {3, 0.08f, 0.12f}}, 0.012f},
    {"strings", {{1, 0.35f, 0.6f}, {1.004f, 0.25f, 0.6f}, {2, 0.16f, 0.5f}, {3, 0.07f, 0.4f}, {4, 0.03f, 0.3f}}, 0.16f},
    {"clarinet", {{1, 0.5f, 0.35f}, {3, 0.16f, 0.3f}, {5, 0.05f, 0.2f}}, 0.04f},
    {"wood", {{1, 0.8f, 0.035f}, {2.4f, 0.15f, 0.012f}}, 0.002f},
    {"felt", {{0.5f, 0.35f, 0.02f}}, 0.002f, {0.5f, 0.014f, 0.5f}},
    {"snap", {}, 0.001f, {0.9f, 0.018f, 0.5f}},
    {"silk", {}, 0.07f, {2.4f, 0.09f, 0.3f}},
    {"brush", {}, 0.02f, {0.4f, 0.07f, 0.5f}},
};

float Decay(float time, float seconds) { return std::exp(-time / seconds); }

// Lets through what lies around one pitch.
class Band {
 public:
  Band(float pitch, float width) : speed_(2 * std::sin(3.14159265f * std::min(pitch, SampleRate / 6.f) / SampleRate)), width_(width) {}
  float Take(float in) {
    low_ += speed_ * middle_;
    middle_ += speed_ * (in - low_ - width_ * middle_);
    return middle_ * width_;
  }

 private:
  float speed_, width_, low_ = 0, middle_ = 0;
};

}  // namespace

const Voice& Voice::Named(std::string_view name) {
  const auto found = std::ranges::find(voices, name, &Voice::name);
  if (found == voices.end()) throw std::runtime_error("there is no voice \"" + std::string(name) + "\"");
  return *found;
}

float Voice::Seconds() const {
  float longest = noise.seconds;
  for (const Partial& partial : partials) longest = std::max(longest, partial.seconds);
  return attack + 7 * longest;
}

void Voice::Play(std::vector<float>& samples, double start, float pitch, float loudness) const {
  Band band(pitch, noise.width);
  unsigned seed = 1;
  for (std::size_t i = 0, count = std::size_t(Seconds() * SampleRate), first = std::size_t(start * SampleRate); i < count; ++i) {
    const float time = float(i) / SampleRate;
    float sample = 0;
    for (const Partial& partial : partials)
      sample += partial.loudness * Decay(time, partial.seconds) * std::sin(6.2831853f * std::fmod(time * pitch * partial.ratio, 1.f));
    seed = seed * 1664525u + 1013904223u;
    if (noise.loudness > 0) sample += noise.loudness * Decay(time, noise.seconds) * band.Take(float(seed >> 8) / float(1 << 23) - 1);
    samples[(first + i) % samples.size()] += loudness * std::min(time / attack, 1.f) * sample;
  }
}
