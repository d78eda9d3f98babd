#pragma once
#include <string_view>
#include <vector>

// Notes in writing. Lines sound together; after an empty line the next part begins.
//
//   /0.12 bell C5 E5*0.5 G5+C6 -
//
// is a bell that plays a note every 0.12 seconds: C, a softer E, a chord, and a rest. "bell*0.3" plays softly until the next voice.
// Bars "|" are for the eye.
class Score {
 public:
  explicit Score(std::string_view text);  // throws when it can't be read

  // As long as that; what rings on then is heard at the beginning.
  std::vector<float> Play(double seconds) const;

 private:
  struct Note {
    double start;
    std::string_view voice;
    float pitch, loudness;
  };
  double ReadLine(std::string_view line, double start);  // returns its end
  void ReadChord(std::string_view chord, Note note);

  std::vector<Note> notes_;
};
