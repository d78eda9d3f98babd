#pragma once
#include <string_view>
#include <vector>

// An instrument: tones that die away at their own speeds, and some noise around the pitch.
struct Voice {
  struct Partial {
    float ratio, loudness, seconds;  // of the pitch; until a third is left of an A4, longer for lower notes
  };
  struct Noise {
    float loudness = 0, seconds = 0, width = 0.3f;  // width: how much around the pitch is let through
  };

  std::string_view name;
  std::vector<Partial> partials;  // two that are almost the same beat slowly, like the strings of one key
  float attack = 0.003f;          // seconds until it is fully there
  Noise noise = {};

  static const Voice& Named(std::string_view name);  // throws when there is none

  // Adds the note to what is there. Past the end it goes on at the beginning, so that music loops without a seam.
  void Play(std::vector<float>& samples, double start, float pitch, float loudness) const;
};

inline constexpr int SampleRate = 44100;
