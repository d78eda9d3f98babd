/*
 * Checks the layout groups by the places that they give to their children after a step or a direct
 * rebuild. Children are plain boxes, some with a LayoutElement that states a wish, and their
 * rectangles are read relative to the parent. The expected numbers follow from padding, spacing
 * and sizes.
 */
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/PackedGridLayoutGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Text.h"
#include "engine/ui/Theme.h"
#include "tests/engine/ui_fixture.h"

namespace {

class LayoutTest : public UiTest {
 protected:
  RectTransform& Child(Object& parent, Vec2 size) { return MakeBox("child", {0, 0, size.x, size.y}, &parent).Rect(); }
  // From the parent's upper left corner, y down.
  static Rect PlaceOf(const RectTransform& rect) {
    const Rect world = rect.WorldRect(), parent = rect.Owner().Parent()->UiRect().WorldRect();
    // World y grows upwards, so the distance down is the parent's top less the child's.
    return {world.x - parent.x, parent.Top() - world.Top(), world.width, world.height};
  }
};

}  // namespace

TEST_F(LayoutTest, AColumnSharesOutItsRoom) {
  auto& column = Make<VerticalLayoutGroup>("column", {0, 0, 300, 1000});
  // In the order left, bottom, right, top, as the places below show.
  column.Padding = {10, 20, 30, 40};
  column.Spacing = 5;
  RectTransform& fixed = Child(column.Owner(), {100, 50});
  RectTransform& wishes = Child(column.Owner(), {1, 1});
  wishes.Owner().Add<LayoutElement>().PreferredHeight = 80;
  RectTransform& rest = Child(column.Owner(), {60, 1});
  rest.Owner().Add<LayoutElement>().FlexibleHeight = 1;
  RectTransform& free = Child(column.Owner(), {70, 70});
  free.Owner().Add<LayoutElement>().IgnoreLayout = true;
  engine.Step(0.1f);
  EXPECT_EQ(PlaceOf(fixed), (Rect{10, 40, 100, 50}));
  // 40 of padding, 50 for the first child and 5 of spacing.
  EXPECT_EQ(PlaceOf(wishes).y, 95);
  EXPECT_EQ(PlaceOf(wishes).height, 80);
  // Takes what is left: 1000 - 180 above it - 20 of padding below.
  EXPECT_EQ(PlaceOf(rest), (Rect{10, 180, 60, 800}));
  EXPECT_EQ(free.AnchoredPosition, Vec2());

  rest.AnchoredPosition.x += 50;  // a movement by code stays until something changes
  engine.Step(0.1f);
  EXPECT_EQ(PlaceOf(rest).x, 60);
  fixed.Owner().SetActive(false);
  column.RebuildNow();
  EXPECT_EQ(PlaceOf(wishes).y, 40);
  column.SetEnabled(false);
  fixed.Owner().SetActive(true);
  engine.Step(0.1f);
  // The group is off, so the first child's return moves nothing.
  EXPECT_EQ(PlaceOf(wishes).y, 40);
}

TEST_F(LayoutTest, NestedGroupsAndTextsAreSettledInOneFrame) {
  auto& card = Make<VerticalLayoutGroup>("card", {0, 0, 400, 10});
  card.Owner().Add<ContentSizeFitter>().VerticalFit = FitMode::PreferredSize;
  auto& row = Make<HorizontalLayoutGroup>("row", {0, 0, 10, 10}, &card.Owner());
  row.AlignX = TextAlign::Right;
  Child(row.Owner(), {100, 30});
  RectTransform& last = Child(row.Owner(), {50, 60});
  // Has no children and a negative padding, so its wish would be below zero. It must count as 0
  // and not pull the card together.
  Make<VerticalLayoutGroup>("takes no room", {0, 0, 10, 100}, &card.Owner()).Padding.y = -16;
  Text& text = Make<Text>("text", {0, 0, 10, 10}, &card.Owner());
  text.SetStyle("text");
  text.SetText("Words that need more than the one line which they are given here");
  engine.Step(0.1f);
  const float lines = TextLayout::PreferredSize(text.Value, text.Style, 400).y;
  EXPECT_GT(lines, 80);
  EXPECT_EQ(text.Rect().Size(), (Vec2{400, lines}));
  // The row is as high as its highest child, and the text's height is already that of its wrapped
  // lines, all after one step.
  EXPECT_EQ(card.Owner().UiRect().Height(), 60 + lines);
  // The row is just 100 + 50 wide at first, so aligning to the right has no room to show.
  EXPECT_EQ(PlaceOf(last).x, 100);

  row.Owner().Add<LayoutElement>().FlexibleWidth = 1;
  engine.Step(0.1f);
  // Now the row fills the 400, and the last child ends at its right edge.
  EXPECT_EQ(PlaceOf(last).x, 350);
}

TEST_F(LayoutTest, GridsFillRowsAndPackedGridsSetChildrenLikeWords) {
  auto& grid = Make<GridLayoutGroup>("grid", {0, 0, 330, 500});
  grid.Spacing = {10, 20};
  for (int i = 0; i < 4; ++i) Child(grid.Owner(), {1, 1});
  auto& chips = Make<PackedGridLayoutGroup>("chips", {0, 0, 300, 500});
  chips.ForcedSpacing = 10;
  chips.BiggerChildrenFirst = true;
  chips.Owner().Add<ContentSizeFitter>().VerticalFit = FitMode::PreferredSize;
  RectTransform& small = Child(chips.Owner(), {80, 40});
  RectTransform& big = Child(chips.Owner(), {200, 40});
  RectTransform& middle = Child(chips.Owner(), {150, 40});
  engine.Step(0.1f);
  // Three cells of 100 with two gaps of 10 need 320 of the 330, so the fourth begins a second row
  // at 100 + 20. The cell's size replaces the child's own.
  EXPECT_EQ(PlaceOf(grid.Owner().Child(3).UiRect()), (Rect{0, 120, 100, 100}));
  EXPECT_EQ(PlaceOf(big), (Rect{0, 0, 200, 40}));
  // 200 + 10 + 150 is more than 300, so the second biggest starts a new row at 40 + 10.
  EXPECT_EQ(PlaceOf(middle), (Rect{0, 50, 150, 40}));
  // The smallest still fits behind it: 150 + 10 + 80 = 240.
  EXPECT_EQ(PlaceOf(small), (Rect{160, 50, 80, 40}));
  EXPECT_EQ(chips.Owner().UiRect().Height(), 90);
}

TEST_F(LayoutTest, TheReferenceScreenFitsIntoEveryScreen) {
  RectTransform& whole = canvas.AddChild("whole").UiRect();
  whole.Stretch();
  Screen::SetSize({1080, 1920});
  engine.Step(0.1f);
  // The height is the tighter side: 1920 / 2340 is the scale, and 1080 divided by it gives
  // 1316.25. The canvas gets wider instead of cutting the reference height.
  EXPECT_NEAR(whole.Width(), 1316.25, 0.01);
  EXPECT_NEAR(whole.Height(), 2340, 0.01);
  EXPECT_NEAR(whole.WorldRect().width, 1080, 0.01);
  // The size is shared by the whole program, so later tests need it put back.
  Screen::SetSize(Screen::Reference);
}
