#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/cloth/Prints.h"
#include "wardrobe/paint/Lettering.h"

// Cloth to be read: waves, figures and letters.

namespace {

constexpr Color Ink{.12f, .11f, .15f};

Color Frequencies(Vec2 at, Color main, Color second) {  // from long wave, below, to short
  constexpr int Stations = 4;
  const int station = int(at.y * Stations);
  const float y = Fraction(at.y * Stations) - .5f, waves[] = {2, 3, 5, 8}, high[] = {.3f, .26f, .2f, .14f};
  const float turn = 2 * Pi * at.x * waves[station], slope = high[station] * 2 * Pi * waves[station] * std::cos(turn) / Stations;
  const float away = std::abs(y - high[station] * std::sin(turn)) / std::sqrt(1 + Square(slope));
  return Lerp(main, station % 2 == 0 ? second : Lerp(second, main, .45f), Inside(.055f - away, .02f));
}

constexpr float TapeLength = 4;  // dm of it are printed, and begin again: nobody measures more than eight
Picture Figures() {
  Picture all(128, 512);
  for (int inch = 0; inch < 8; ++inch) {
    constexpr int High = 64;
    Canvas one({.width = 128, .height = High, .span = {2, 1}});
    Write(one, std::string(1, char('1' + inch)), {.font = "Quicksand-Bold.ttf", .size = 50}, Ink);
    const Picture figure = one.Painted();
    for (int y = 0; y < High; ++y) std::copy_n(figure.At(0, y), 128 * 4, all.At(0, (7 - inch) * High + y));
  }
  return all;
}
Color Tape(Vec2 at, Color main, Color second) {
  static const Picture figures = Figures();
  const float x = (at.x > .5f ? at.x - 1 : at.x) * TapeLength, inch = Fraction(at.y * 8);
  const float tick = std::max(Inside(.03f - std::min(inch, 1 - inch), .02f) * (std::abs(x) > .1f),
                              Bar(at.y * 64, .24f, .1f) * (std::abs(x) > (int(at.y * 64) % 4 == 0 ? .14f : .18f)));
  const int u = int((x / .5f + .5f) * 128), v = std::clamp(int(at.y * 512), 0, 511);
  const float figure = u >= 0 && u < 128 ? float(figures.At(u, v)[3]) / 255 : 0;
  return Lerp(main, second, std::max(tick, figure));
}

// ---- words, in a hurried hand

Picture Handwritten(std::initializer_list<std::string_view> lines) {
  const int high = 512 / int(lines.size());
  Canvas page({.width = 512, .height = 512, .span = {1, 1}});
  int low = 512;
  for (const std::string_view words : lines) {
    Canvas line({.width = 512, .height = high, .span = {1, float(high) / 512}});
    Write(line, words, {.size = float(high) * .86f, .isSlanted = true}, {0, 0, 0, 1});
    page.Lay(line.Painted(), 0, low -= high);
  }
  return page.Painted();
}
float WrittenAt(const Picture& page, Vec2 at) {
  return float(page.At(std::min(int(at.x * 512), 511), std::min(int(at.y * 512), 511))[3]) / 255;
}

Color CrossedOut(Vec2 at, Color main, Color second) {  // all but the last thought
  static const Picture page = Handwritten({"Dear Edmund,", "Dearest Edmund,", "My Edmund,", "Sir!", "Never mind."});
  const Vec2 p(Fraction(at.x + .5f), at.y);
  const float line = (1 - p.y) * 5, wave = .05f * std::sin(p.x * 23 + std::floor(line) * 2), reach = p.x - .5f;
  const bool isCrossed = line < 4 && std::abs(reach) < (line > 3 ? .2f : .44f);
  const float strike = isCrossed ? std::max(Inside(.028f - std::abs(Fraction(line) - .52f - wave), .02f),
                                            Inside(.02f - std::abs(Fraction(line) - .62f + wave - .1f * reach), .02f))
                                 : 0;
  return Lerp(main, second, std::max(WrittenAt(page, p), strike));
}

Color LongStory(Vec2 at, Color main, Color second) {  // runs along the arm
  static const Picture page =
      Handwritten({"and then she said", "which reminds me", "but first of all", "where was I", "no, before that", "in short,"});
  return Lerp(main, second, WrittenAt(page, {1 - at.y, at.x}));
}

constexpr Print Read[] = {
    {"frequencies", TrunkCloth / 2, Frequencies}, {"tape", TapeLength, Tape}, {"crossed out", TrunkCloth / 2, CrossedOut},
    {"long story", Pi, LongStory}};

}  // namespace

std::span<const Print> Writings() { return Read; }
