#include "Score.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>

#include "Voice.h"
#include "base/Parse.h"

namespace {

std::string_view TakeUpTo(std::string_view& text, char end) {
  const std::size_t at = text.find(end);
  const std::string_view part = text.substr(0, at);
  text.remove_prefix(at == std::string_view::npos ? text.size() : at + 1);
  return part;
}

// "A4" is 440 Hertz; "F#3" and "Eb5" lie between.
float PitchOf(std::string_view name) {
  constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};
  const auto octave = ParseInt(name.substr(name.size() - 1));
  if (name.size() < 2 || name[0] < 'A' || name[0] > 'G' || !octave) throw std::runtime_error("there is no note " + std::string(name));
  const int shift = name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
  return 440 * std::exp2(float(steps[name[0] - 'A'] + shift + 12 * (*octave - 4) - 9) / 12);
}

}  // namespace

Score::Score(std::string_view text) {
  double start = 0, end = 0;
  while (!text.empty()) {
    const std::string_view line = TakeUpTo(text, '\n');
    if (line.empty()) start = end;
    else end = std::max(end, ReadLine(line, start));
  }
}

double Score::ReadLine(std::string_view line, double at) {
  Note note = {.voice = "bell", .loudness = 1};
  double step = 0.12;
  while (!line.empty()) {
    std::string_view word = TakeUpTo(line, ' ');
    if (word.empty() || word == "|") continue;
    if (word[0] == '/') step = ParseDouble(word.substr(1)).value();
    else if (word[0] >= 'a') {
      note.voice = Voice::Named(TakeUpTo(word, '*')).name;
      note.loudness = ParseFloat(word).value_or(1);
    } else {
      note.start = at;
      if (word != "-") ReadChord(word, note);
      at += step;
    }
  }
  return at;
}

void Score::ReadChord(std::string_view chord, Note note) {
  std::string_view loudness = chord;
  chord = TakeUpTo(loudness, '*');
  note.loudness *= ParseFloat(loudness).value_or(1);
  while (!chord.empty()) {
    note.pitch = PitchOf(TakeUpTo(chord, '+'));
    notes_.push_back(note);
    note.start += 0.004 + 0.002 * double(notes_.size() % 5);  // fingers come down one after the other
  }
}

std::vector<float> Score::Play(double seconds) const {
  std::vector<float> samples(std::size_t(seconds * SampleRate));
  for (const Note& note : notes_) Voice::Named(note.voice).Play(samples, note.start, note.pitch, note.loudness);
  return samples;
}
