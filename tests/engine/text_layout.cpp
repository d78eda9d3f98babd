/*
 * Checks how TextLayout breaks, cuts, shrinks and aligns text, and what it tells about links and
 * the caret. The helpers at the top give a common style and read back the lines. Box widths are
 * mostly measured from the text itself with WidthOf, so the expectations don't depend on the
 * widths of a certain font.
 */
#include "engine/graphics/TextLayout.h"

#include <gmock/gmock.h>

#include "engine/graphics/Font.h"
#include "engine/ui/Theme.h"

using testing::ElementsAre;

namespace {

TextStyle Style(float size = 40) {
  return {.font = Theme::Instance().Font("default"), .size = size, .bold = Theme::Instance().Font("bold")};
}

std::vector<std::string> Lines(std::string_view text, const TextStyle& style, Vec2 box) {
  return TextLayout::Of(text, style, box)->Lines();
}

float WidthOf(std::string_view text) { return TextLayout::PreferredSize(text, Style()).x; }

TEST(TextLayout, EndsLinesWhereALanguageMay) {
  const auto wrapped = [](std::string_view text, float width) { return Lines(text, Style(), {width, TextLayout::Endless}); };
  // The box is just as wide as the word, so the space after it stays on the line without counting
  // for its width.
  EXPECT_THAT(wrapped("silken dress", WidthOf("silken")), ElementsAre("silken ", "dress"));
  EXPECT_THAT(wrapped("two\n\nlines", 500), ElementsAre("two", "", "lines"));
  // A word that is wider than the box is broken between letters.
  EXPECT_THAT(wrapped("incomprehensibly", WidthOf("incompre")), ElementsAre("incompre", "hensibly"));
  // The extra 1 keeps rounding from pushing out a letter that should just fit.
  EXPECT_THAT(wrapped("今天的比赛", WidthOf("今天的") + 1), ElementsAre("今天的", "比赛"));
  // Three letters would fit, but the comma can't follow them, so the third goes down with it.
  EXPECT_THAT(wrapped("今天的，好", WidthOf("今天的") + 1), ElementsAre("今天", "的，好")) << "no line begins with a comma";
  // Four letters would fit, leaving one letter and its mark below, so the fourth goes along.
  EXPECT_THAT(wrapped("她该穿什么？", WidthOf("她该穿什") + 1), ElementsAre("她该穿", "什么？")) << "no letter stands alone below the others";
  EXPECT_THAT(wrapped("好，你", WidthOf("好，") + 1), ElementsAre("好，", "你")) << "unless it began a sentence";
}

TEST(TextLayout, APreferredSizeHoldsTheText) {
  for (std::string_view text : {"Watch and double", "金币 12,480", "<b>bold</b> and <size=60>large</size>"}) {
    const Vec2 size = TextLayout::PreferredSize(text, Style());
    TextStyle strict = Style();
    // With an ellipsis, a size that is a little too small shows up as cut text instead of passing
    // unseen.
    strict.overflow = TextOverflow::Ellipsis;
    EXPECT_EQ(Lines(text, strict, size), Lines(text, Style(), {TextLayout::Endless, TextLayout::Endless})) << text;
  }
  EXPECT_GT(TextLayout::PreferredSize("", Style()).y, 0) << "an empty text keeps its line";
}

TEST(TextLayout, FitsIntoItsBox) {
  TextStyle style = Style();
  style.overflow = TextOverflow::Ellipsis;
  style.wraps = false;
  EXPECT_THAT(Lines("Garden at Dusk", style, {WidthOf("Garden…") + 1, 50}), ElementsAre("Garden…"));

  style.overflow = TextOverflow::Shrink;
  style.smallestSize = 10;
  const auto small = TextLayout::Of("Garden at Dusk", style, {WidthOf("Garden at Dusk") / 2, 50});
  EXPECT_THAT(small->Lines(), ElementsAre("Garden at Dusk"));
  // Half the width needs half of the 40. Wrapping is still off from above; otherwise the text
  // could take a second line instead.
  EXPECT_NEAR(small->FontSize(), 20, 0.5f);

  style.smallestSize = 30;
  // It would take 20 to fit but 30 is the limit, so the rest is cut.
  EXPECT_THAT(Lines("Garden at Dusk", style, {WidthOf("Garden at Dusk") / 2, 50}), ElementsAre(testing::EndsWith("…")));
}

TEST(TextLayout, BearsBoxesWithoutRoom) {
  for (TextOverflow overflow : {TextOverflow::Overflow, TextOverflow::Ellipsis, TextOverflow::Shrink})
    for (std::string_view text : {"", "\n", "a", "two words"}) {
      TextStyle style = Style();
      style.overflow = overflow;
      // Even an empty text in a box of negative size has a line, so callers can count on a first
      // one.
      EXPECT_FALSE(TextLayout::Of(text, style, {-5, -5})->Lines().empty()) << text;
    }
}

TEST(TextLayout, ReadsMarksAndLeavesTheRest) {
  const auto runs = TextLayout::Of("a<color=#FF0000>b</color><size=20>c</size><b>d</b>", Style(), {500, 50})->Runs();
  ASSERT_EQ(runs.size(), 4u);
  EXPECT_EQ(runs[1].color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(runs[2].size, 20);
  // Bold is a face of its own, not a mark on the same one.
  EXPECT_NE(runs[3].face, runs[0].face);
  // An unknown mark, a closing one without its opening and a bare < all remain text.
  EXPECT_THAT(Lines("1 < 2 <what> </b>", Style(), {500, 50}), ElementsAre("1 < 2 <what> </b>"));
  TextStyle plain = Style();
  plain.rich = false;
  EXPECT_THAT(Lines("<b>", plain, {500, 50}), ElementsAre("<b>"));
}

TEST(TextLayout, TellsWhereItsLinksStand) {
  // Has room for the link's first word, so "of use" wraps and the link is split.
  const float width = WidthOf("read terms");
  const auto layout = TextLayout::Of("read <link=terms>terms of use</link> <link=\"b\">b</link>", Style(), {width, 500});
  const auto& links = layout->Links();
  ASSERT_EQ(links.size(), 3u) << "a link that wraps has a box on each line";
  EXPECT_EQ(links[0].name + links[1].name + links[2].name, "termstermsb");
  EXPECT_NEAR(links[0].box.x, width - WidthOf("terms"), 1);
  EXPECT_GE(links[0].box.Right(), width);
  EXPECT_EQ(links[1].box.x, 0);
  // y grows upwards: the first line's box ends where the second line's begins, give or take
  // rounding.
  EXPECT_GE(links[0].box.y, links[1].box.Top() - 0.1f);
}

TEST(TextLayout, AlignsWithinItsBox) {
  const auto first = [](TextAlign align, TextAnchor anchor) {
    TextStyle style = Style();
    style.align = align;
    style.anchor = anchor;
    return TextLayout::Of("H", style, {400, 200})->Runs()[0].glyphs[0].at;
  };
  // The height of a capital is taken as 0.7 of the size, here 28, which puts the baseline of a
  // centred line at 100 - 14 = 86.
  const float width = WidthOf("H"), capital = 0.7f * 40;
  EXPECT_NEAR(first(TextAlign::Center, TextAnchor::Middle).x, (400 - width) / 2, 0.01f);
  EXPECT_NEAR(first(TextAlign::Right, TextAnchor::Middle).x, 400 - width, 0.01f);
  EXPECT_NEAR(first(TextAlign::Left, TextAnchor::Middle).y, 100 - capital / 2, 0.1f) << "capitals stand in the middle";
  EXPECT_GT(first(TextAlign::Left, TextAnchor::Top).y, 150);
  EXPECT_LT(first(TextAlign::Left, TextAnchor::Bottom).y, 20);
}

TEST(TextLayout, KnowsWhereTheCaretStands) {
  const auto layout = TextLayout::Of("ab\ncd", Style(), {400, 200});
  EXPECT_NEAR(layout->CaretAt(1).x, WidthOf("a"), 0.01f);
  // The line break counts as a letter: 2 is the end of the first line and 3 the start of the
  // second.
  EXPECT_EQ(layout->CaretAt(3).x, 0);
  EXPECT_LT(layout->CaretAt(3).y, layout->CaretAt(2).y);
  for (std::size_t letter = 0; letter <= 5; ++letter)
    EXPECT_EQ(layout->LetterAt(layout->CaretAt(letter) + Vec2{1, 10}), letter);
}

}  // namespace
