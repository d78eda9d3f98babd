#include "Voice.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>
#include <stdexcept>
#include <string>

namespace {

const std::vector<Voice> voices = {
    {"bell", {{1, 0.5f, 0.7f}, {1.002f, 0.1f, 0.9f}, {2, 0.16f, 0.45f}, {3.01f, 0.07f, 0.25f}, {5.4f, 0.03f, 0.08f}}, 0.004f},
    {"glass", {{1, 0.5f, 0.3f}, {1.003f, 0.1f, 0.45f}, {2.76f, 0.07f, 0.16f}, {5.4f, 0.03f, 0.06f}}, 0.003f},
    {"coin", {{1, 0.25f, 0.12f}, {1.51f, 0.14f, 0.1f}, {2.9f, 0.06f, 0.06f}, {4.6f, 0.03f, 0.03f}}, 0.002f},
    {"harp",
     {{1, 0.45f, 0.7f}, {2.001f, 0.22f, 0.45f}, {3.003f, 0.12f, 0.28f}, {4.006f, 0.07f, 0.18f}, {5.01f, 0.04f, 0.12f},
      {7.02f, 0.02f, 0.07f}},
     0.004f,
     {0.5f, 0.01f}},
    {"piano",
     {{1, 0.34f, 0.5f}, {1.0007f, 0.18f, 1.5f}, {2.001f, 0.17f, 0.7f}, {3.004f, 0.1f, 0.45f}, {4.01f, 0.06f, 0.3f}, {5.02f, 0.04f, 0.2f},
      {6.04f, 0.025f, 0.14f}, {8.08f, 0.012f, 0.08f}},
     0.006f,
     {0.6f, 0.015f, 0.6f}},
    {"damped", {{1, 0.45f, 0.26f}, {2.001f, 0.15f, 0.2f}, {3.004f, 0.07f, 0.13f}, {4.01f, 0.03f, 0.08f}}, 0.008f, {0.4f, 0.015f, 0.6f}},
    {"bass",
     {{1, 0.3f, 0.45f}, {2.001f, 0.34f, 0.4f}, {3.002f, 0.2f, 0.25f}, {4, 0.1f, 0.15f}, {5, 0.05f, 0.1f}},
     0.016f,
     {0.6f, 0.02f, 0.6f}},
    {"strings",
     {{0.9975f, 0.2f, 1}, {1, 0.2f, 1.1f}, {1.0028f, 0.2f, 1}, {1.998f, 0.1f, 0.9f}, {2.004f, 0.1f, 0.9f}, {3.003f, 0.08f, 0.8f},
      {4, 0.04f, 0.7f}, {5.01f, 0.02f, 0.6f}},
     0.25f},
    {"clarinet",
     {{1, 0.4f, 1}, {1.0012f, 0.1f, 1.1f}, {2, 0.03f, 0.8f}, {3, 0.15f, 0.8f}, {4, 0.02f, 0.6f}, {5, 0.06f, 0.6f}, {7, 0.025f, 0.5f}},
     0.07f,
     {0.08f, 0.4f}},
    {"wood", {{1, 0.7f, 0.05f}, {3.9f, 0.1f, 0.014f}}, 0.003f, {0.1f, 0.008f}},
    {"felt", {{1, 0.5f, 0.035f}, {2, 0.08f, 0.02f}}, 0.004f, {0.35f, 0.01f, 0.5f}},
    {"snap", {}, 0.001f, {0.9f, 0.018f, 0.5f}},
    {"silk", {}, 0.05f, {6, 0.05f, 0.4f}},
    {"brush", {}, 0.02f, {4, 0.07f, 0.6f}},
    {"hands", {}, 0.002f, {5, 0.03f, 0.8f}},
};

// How much is there of a note that began so long ago.
float Rise(float time, float attack) {
  const float part = std::min(time / attack, 1.f);
  return part * part * (3 - 2 * part);
}

// Lets through what lies around one pitch.
class Band {
 public:
  Band(float pitch, float width)
      : speed_(2 * std::sin(std::numbers::pi_v<float> * std::min(pitch, SampleRate / 6.f) / SampleRate)), width_(width) {}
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

void Voice::Play(std::vector<float>& samples, double start, float pitch, float loudness) const {
  const auto add = [&](float seconds, auto&& next) {
    std::size_t at = std::size_t(start * SampleRate) % samples.size();
    for (int i = 0, count = int((attack + 7 * seconds) * SampleRate); i < count; ++i) {
      samples[at] += Rise(float(i) / SampleRate, attack) * next();
      if (++at == samples.size()) at = 0;
    }
  };
  for (const Partial& partial : partials) {
    const float seconds = partial.seconds * std::sqrt(440 / pitch);
    const auto turn = std::polar(std::exp(-1. / seconds / SampleRate), 2 * std::numbers::pi * pitch * partial.ratio / SampleRate);
    // What is played softly is darker too.
    std::complex<double> wave = partial.loudness * std::pow(loudness, 0.9f + 0.1f * partial.ratio);
    add(seconds, [&] { return float((wave *= turn).imag()); });
  }
  if (noise.loudness == 0) return;
  Band band(pitch, noise.width);
  unsigned seed = unsigned(start * SampleRate) + 1;  // no two strokes are the same
  float left = noise.loudness * loudness;
  add(noise.seconds, [&] {
    seed = seed * 1664525u + 1013904223u;
    left *= std::exp(-1 / noise.seconds / SampleRate);
    return left * band.Take(float(seed >> 8) / float(1 << 23) - 1);
  });
}
