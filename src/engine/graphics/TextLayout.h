#pragma once
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Math.h"

class Font;
class FontFace;

enum class TextAlign { Left, Center, Right };
enum class TextAnchor { Top, Middle, Bottom };
enum class TextOverflow { Overflow, Ellipsis, Shrink };  // when the box is too small

struct TextStyle {
  std::shared_ptr<const ::Font> font;
  float size = 36;
  TextAlign align = TextAlign::Left;
  TextAnchor anchor = TextAnchor::Middle;
  TextOverflow overflow = TextOverflow::Overflow;
  float smallestSize = 18;   // that shrinking goes down to; then an ellipsis
  bool wraps = true;
  bool rich = true;          // <b>, <i>, <size=40> or <size=80%>, <color=#C7375F> or by name, <br>, <link=terms>
  float lineSpacing = 1;     // times the font's own
  float letterSpacing = 0;
  std::shared_ptr<const ::Font> bold;  // for <b>; without one the letters keep their weight
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text set into lines within a box, ready to be drawn. Made without a renderer; never changes.
class TextLayout {
 public:
  static constexpr float Endless = std::numeric_limits<float>::infinity();

  static std::shared_ptr<const TextLayout> Of(std::string_view text, const TextStyle& style, Vec2 box);
  // What the text would like to have: on one line, or as high as the lines of that width.
  static Vec2 PreferredSize(std::string_view text, const TextStyle& style, float width = Endless);

  struct Glyph {
    unsigned index = 0;
    Vec2 at;  // on the baseline, from the lower left corner of the box
  };
  // Letters that share face, size and colour.
  struct Run {
    const FontFace* face = nullptr;
    float size = 0;
    bool slanted = false;
    std::optional<Color> color;
    std::vector<Glyph> glyphs;
  };
  const std::vector<Run>& Runs() const { return runs_; }
  const std::vector<std::string>& Lines() const { return lines_; }  // as they stand, without marks
  Vec2 Size() const { return size_; }          // of the lines, which may be larger than the box
  float FontSize() const { return fontSize_; }  // after shrinking

  // What of a link stands on one line.
  struct Link {
    std::string name;
    Rect box;
  };
  const std::vector<Link>& Links() const { return links_; }

  // For text fields: where the caret stands before the n-th letter (the lower end), and the letter nearest to a point.
  Vec2 CaretAt(std::size_t letter) const;
  std::size_t LetterAt(Vec2 point) const;

 private:
  friend class TextSetter;
  std::vector<Run> runs_;
  std::vector<std::string> lines_;
  std::vector<Vec2> carets_;
  std::vector<Link> links_;
  std::shared_ptr<const ::Font> font_, bold_;  // own the faces
  Vec2 size_;
  float fontSize_ = 0;
};
