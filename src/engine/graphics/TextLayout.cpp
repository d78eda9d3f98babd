#include "engine/graphics/TextLayout.h"

#include <algorithm>

#include "base/Require.h"
#include "base/Utf8.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/FontFace.h"
#include "engine/graphics/RichText.h"

namespace {

constexpr char32_t Dots = U'…';

bool IsIdeograph(char32_t c) {
  return (c >= 0x2E80 && c < 0xA000) || (c >= 0xAC00 && c < 0xD7A4) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFF0);
}
bool IsOneOf(std::u32string_view letters, char32_t c) { return letters.find(c) != letters.npos; }
bool ClosesWords(char32_t c) { return IsOneOf(U",.;:!?)]}…%，。、；：！？）」』】》〉”’～·", c); }
bool OpensWords(char32_t c) { return IsOneOf(U"([{（「『【《〈“‘", c); }
bool IsChinese(char32_t c) { return IsIdeograph(c) && !ClosesWords(c) && !OpensWords(c); }

// Whether a line may end between the two letters.
bool MayPart(char32_t before, char32_t after) {
  if (after == ' ') return false;
  if (before == ' ') return true;
  if (ClosesWords(after) || OpensWords(before)) return false;
  return before == '-' || IsIdeograph(before) || IsIdeograph(after);
}

}  // namespace

// Sets one text: measures its letters, breaks them into lines, and puts the lines into the box.
class TextSetter {
 public:
  TextSetter(std::string_view text, const TextStyle& style, Vec2 box)
      : style_(style), box_(box), letters_(ParseRichText(text, style.size, style.rich, &links_)) {
    Require(style.font != nullptr, "a text has a font");
    Measure(1);
  }

  void FitIntoBox() {
    const bool shrinks = style_.overflow == TextOverflow::Shrink;
    if (style_.overflow == TextOverflow::Overflow || (Fits() && !(shrinks && splitsWords_))) return;
    if (shrinks && Shrink()) return;
    EndWithDots();
  }

  Vec2 Size() const {
    Vec2 size{0, lines_.front().height};
    for (const Line& line : lines_) size.x = std::max(size.x, line.width);
    for (std::size_t i = 1; i < lines_.size(); ++i) size.y += lines_[i].height * style_.lineSpacing;
    return size;
  }

  std::shared_ptr<const TextLayout> Finish() {
    auto layout = std::make_shared<TextLayout>();
    layout->font_ = style_.font;
    layout->bold_ = style_.bold;
    layout->size_ = Size();
    layout->fontSize_ = style_.size * zoom_;
    float top = Top(layout->size_.y);
    for (const Line& line : lines_) {
      if (&line != &lines_.front()) top -= line.height * (style_.lineSpacing - 1);
      Put(line, top - line.ascent, *layout);
      top -= line.height;
    }
    return layout;
  }

 private:
  struct Letter {
    Font::Letter font;
    float advance = 0;  // with the kerning towards the letter before
    float kerning = 0;
  };
  struct Line {
    std::size_t begin = 0, end = 0;
    float width = 0, height = 0, ascent = 0;
  };

  const Font& FontOf(const StyledLetter& letter) const { return letter.bold && style_.bold ? *style_.bold : *style_.font; }

  void Measure(float zoom) {
    zoom_ = zoom;
    measured_.clear();
    for (std::size_t i = 0; i < letters_.size(); ++i) measured_.push_back(MeasureLetter(i));
    BreakLines();
  }

  Letter MeasureLetter(std::size_t i) const {
    const StyledLetter& letter = letters_[i];
    if (letter.letter == '\n') return {};
    Letter measured{FontOf(letter).Find(letter.letter)};
    const float size = letter.size * zoom_;
    if (i > 0 && measured_[i - 1].font.face == measured.font.face)
      measured.kerning = measured.font.face->Kerning(measured_[i - 1].font.glyph, measured.font.glyph) * size;
    measured.advance = measured.font.advance * size + style_.letterSpacing * zoom_ + measured.kerning;
    return measured;
  }

  void BreakLines() {
    lines_.clear();
    splitsWords_ = false;
    std::size_t begin = 0, mayEnd = 0;
    float width = 0;
    for (std::size_t i = 0; i < letters_.size(); ++i) {
      const char32_t letter = letters_[i].letter;
      if (letter == '\n') {
        AddLastLine(begin, i);
        begin = mayEnd = i + 1;
        width = 0;
        continue;
      }
      if (i > begin && MayPart(letters_[i - 1].letter, letter)) mayEnd = i;
      width += measured_[i].advance;
      if (!style_.wraps || letter == ' ' || width <= box_.x + 0.01f || i == begin) continue;
      splitsWords_ |= mayEnd == begin;
      const std::size_t end = mayEnd > begin ? mayEnd : i;
      AddLine(begin, end);
      begin = mayEnd = end;
      width = WidthOf(begin, i + 1);
    }
    AddLastLine(begin, letters_.size());
  }

  // That of a paragraph. Most Chinese words have two letters, so none stands there alone if it can take the one before along.
  void AddLastLine(std::size_t begin, std::size_t end) {
    if (!IsLonely(begin, end) || !MayPart(letters_[begin - 2].letter, letters_[begin - 1].letter) || WidthOf(begin - 1, end) > box_.x)
      return AddLine(begin, end);
    const std::size_t lineBefore = lines_.back().begin;
    lines_.pop_back();
    AddLine(lineBefore, begin - 1);
    AddLine(begin - 1, end);
  }

  // One Chinese letter, with or without a full stop, below a line that ends with another one and has more of them.
  bool IsLonely(std::size_t begin, std::size_t end) const {
    const bool isWrapped = !lines_.empty() && lines_.back().end == begin && begin - lines_.back().begin > 1;
    if (!isWrapped || begin == end || !IsChinese(letters_[begin].letter) || !IsChinese(letters_[begin - 1].letter)) return false;
    while (end > begin && ClosesWords(letters_[end - 1].letter)) --end;
    return end == begin + 1;
  }

  float WidthOf(std::size_t begin, std::size_t end) const {
    float width = 0;
    for (std::size_t i = begin; i < end; ++i) width += measured_[i].advance;
    return width;
  }

  // Spaces at its end don't count, so that centred lines stand in the middle.
  void AddLine(std::size_t begin, std::size_t end) {
    std::size_t visible = end;
    while (visible > begin && letters_[visible - 1].letter == ' ') --visible;
    float size = begin == end ? style_.size : 0;
    for (std::size_t i = begin; i < end; ++i) size = std::max(size, letters_[i].size);
    size *= zoom_;
    lines_.push_back({begin, end, WidthOf(begin, visible), style_.font->LineHeight() * size, style_.font->Ascent() * size});
  }

  // The room above the first line's capitals and below the last line's letters may leave the box.
  std::size_t LinesThatFit() const {
    float height = lines_.front().height * 0.8f;
    std::size_t count = 1;
    while (count < lines_.size() && (height += lines_[count].height * style_.lineSpacing) <= box_.y) ++count;
    return count;
  }

  bool Fits() const {
    return Size().x <= box_.x + 0.01f && LinesThatFit() == lines_.size() && lines_.front().height * 0.8f <= box_.y;
  }

  bool Shrink() {
    float low = std::min(1.f, style_.smallestSize / style_.size), high = 1;
    Measure(low);
    if (!Fits()) return false;
    for (int step = 0; step < 7; ++step) {
      const float middle = (low + high) / 2;
      Measure(middle);
      (Fits() && !splitsWords_ ? low : high) = middle;
    }
    Measure(low);
    return true;
  }

  void EndWithDots() {
    const std::size_t count = LinesThatFit();
    if (letters_.empty() || (count == lines_.size() && lines_.back().width <= box_.x)) return;
    std::size_t end = lines_[count - 1].end;
    const std::size_t begin = lines_[count - 1].begin;
    StyledLetter dots = letters_[std::min(end, letters_.size() - 1)];
    dots.letter = Dots;
    const float room = box_.x - FontOf(dots).Find(Dots).advance * dots.size * zoom_;
    while (end > begin && (letters_[end - 1].letter == ' ' || WidthOf(begin, end) > room)) --end;
    letters_.resize(end);
    measured_.resize(end);
    letters_.push_back(dots);
    measured_.push_back(MeasureLetter(end));
    lines_.resize(count - 1);
    AddLine(begin, end + 1);
  }

  float Top(float height) const {
    if (box_.y == TextLayout::Endless || style_.anchor == TextAnchor::Bottom) return height;
    return style_.anchor == TextAnchor::Top ? box_.y : (box_.y + height) / 2;
  }

  float Left(const Line& line) const {
    const float room = (box_.x == TextLayout::Endless ? Size().x : box_.x) - line.width;
    return style_.align == TextAlign::Left ? 0 : style_.align == TextAlign::Right ? room : room / 2;
  }

  void Put(const Line& line, float baseline, TextLayout& layout) const {
    std::u32string text;
    float x = Left(line);
    const float caretAt = baseline - line.height + line.ascent;
    for (std::size_t i = line.begin; i < line.end; ++i) {
      text += letters_[i].letter;
      layout.carets_.push_back({x, caretAt});
      const Letter& letter = measured_[i];
      if (letters_[i].letter != ' ') RunFor(i, layout).glyphs.push_back({letter.font.glyph, {x + letter.kerning, baseline}});
      if (letters_[i].link > 0) PutLink(i, i == line.begin, {x, caretAt, letter.advance, line.height}, layout);
      x += letter.advance;
    }
    layout.carets_.push_back({x, caretAt});
    const bool hasBreak = line.end < letters_.size() && letters_[line.end].letter == '\n';
    if (line.end < letters_.size() && !hasBreak) layout.carets_.pop_back();  // the next line begins with the same letter
    layout.lines_.push_back(ToUtf8(text));
  }

  // One box for the letters that follow each other on a line.
  void PutLink(std::size_t i, bool isFirstOfLine, const Rect& box, TextLayout& layout) const {
    if (isFirstOfLine || letters_[i - 1].link != letters_[i].link)
      layout.links_.push_back({links_[std::size_t(letters_[i].link) - 1], box});
    else layout.links_.back().box.width += box.width;
  }

  TextLayout::Run& RunFor(std::size_t i, TextLayout& layout) const {
    const StyledLetter& letter = letters_[i];
    const float size = letter.size * zoom_;
    const FontFace* face = measured_[i].font.face;
    auto& runs = layout.runs_;
    if (runs.empty() || runs.back().face != face || runs.back().size != size || runs.back().slanted != letter.slanted ||
        runs.back().color != letter.color)
      runs.push_back({face, size, letter.slanted, letter.color, {}});
    return runs.back();
  }

  const TextStyle& style_;
  Vec2 box_;
  float zoom_ = 1;
  bool splitsWords_ = false;
  std::vector<std::string> links_;
  std::vector<StyledLetter> letters_;
  std::vector<Letter> measured_;
  std::vector<Line> lines_;
};

std::shared_ptr<const TextLayout> TextLayout::Of(std::string_view text, const TextStyle& style, Vec2 box) {
  TextSetter setter(text, style, box);
  setter.FitIntoBox();
  return setter.Finish();
}

Vec2 TextLayout::PreferredSize(std::string_view text, const TextStyle& style, float width) {
  return TextSetter(text, style, {width, Endless}).Size();
}

Vec2 TextLayout::CaretAt(std::size_t letter) const { return carets_[std::min(letter, carets_.size() - 1)]; }

std::size_t TextLayout::LetterAt(Vec2 point) const {
  const float lineHeight = size_.y / float(lines_.size());
  const auto distance = [&](Vec2 caret) { return Vec2{point.x - caret.x, (point.y - caret.y - lineHeight / 2) * 100}.Length(); };
  const auto nearest = std::ranges::min_element(carets_, {}, distance);
  return std::size_t(nearest - carets_.begin());
}
