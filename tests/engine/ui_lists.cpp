#include "base/Format.h"
#include "engine/ui/lists/LoopListView.h"
#include "tests/engine/ui_fixture.h"

namespace {

class LoopListTest : public UiTest {
 protected:
  // Rows of 100 and headers of 60, in a window of 500.
  LoopListTest() {
    list.Furnish();
    list.Templates = {{&Pattern("Row", 100), "Row"}, {&Pattern("Header", 60), "Header", 10}};
  }

  Object& Pattern(std::string name, float height) {
    Object& pattern = MakeBox(std::move(name), {0, 0, 400, height}).Owner();
    return pattern;
  }

  void Init(int count) {
    list.Init(count, [this](LoopListView&, int index) {
      ++requests;
      const auto item = absent(index) ? nullptr : list.Take(isHeader(index) ? "Header" : "Row");
      if (item) item->mUserIntData1 = index;
      return item;
    });
  }

  std::string Shown() const {
    std::string text;
    for (int i = 0; i < list.ShownCount(); ++i) text += Format("{0} ", list.ShownAt(i)->mUserIntData1);
    return text;
  }
  float TopOf(int index) const { return list.CornerOf(*list.ShownForIndex(index), Corner::LeftTop).y; }

  LoopListView& list = Make<LoopListView>("list", {0, 0, 400, 500});
  std::function<bool(int)> isHeader = [](int) { return false; }, absent = [](int) { return false; };
  int requests = 0;
};

}  // namespace

TEST_F(LoopListTest, OnlyRowsInViewExist) {
  Init(10000);
  EXPECT_EQ(Shown(), "0 1 2 3 4 ");
  EXPECT_EQ(list.ContentSize(), 1000000);
  EXPECT_EQ(list.CornerOf(*list.ShownForIndex(1), Corner::LeftBottom), (Vec2{0, -200}));

  Drag(list, {0, 250});
  EXPECT_EQ(Shown(), "2 3 4 5 6 7 ");
  EXPECT_NEAR(TopOf(2), 50, 0.01);
  list.MoveTo(5000);
  EXPECT_EQ(Shown(), "5000 5001 5002 5003 5004 ");
  list.MoveTo(9999);
  EXPECT_EQ(Shown(), "9995 9996 9997 9998 9999 ");
  EXPECT_LE(list.Scroll().Content->Owner().ChildCount(), 7);  // used again and again
  EXPECT_LT(requests, 40);
}

TEST_F(LoopListTest, RowsOfDifferentSizesFollowEachOther) {
  isHeader = [](int index) { return index % 3 == 0; };
  Init(30);
  EXPECT_EQ(TopOf(1), -70);  // the header and its padding
  EXPECT_EQ(TopOf(3), -270);
  list.MoveTo(20);
  EXPECT_NEAR(TopOf(20), 0, 0.01);
  const float before = TopOf(20);
  Drag(list, {0, -150});  // rows that come in at the top don't push the others away
  EXPECT_NEAR(TopOf(20), before - 150, 0.01);
  for (int i = 0; i < 20; ++i) Drag(list, {0, -300});
  EXPECT_NEAR(TopOf(0), 0, 200);
  for (int i = 0; i < 60; ++i) engine.Step(0.05f);
  EXPECT_NEAR(TopOf(0), 0, 0.01);
  list.MoveTo(29);
  EXPECT_EQ(list.ContentSize(), 10 * 270);
}

TEST_F(LoopListTest, IndexesWithoutARowTakeNoRoom) {
  absent = [](int index) { return index > 0 && index < 50; };
  Init(100);
  EXPECT_EQ(Shown(), "0 50 51 52 53 ");
  EXPECT_EQ(TopOf(50), -100);
  EXPECT_FALSE(list.ShownForIndex(7));
}

TEST_F(LoopListTest, ANewCountKeepsThePlaceOrResetsIt) {
  Init(50);
  list.MoveTo(20, 30);
  EXPECT_NEAR(TopOf(20), -30, 0.01);
  list.SetItemCount(60, false);
  EXPECT_NEAR(TopOf(20), -30, 0.01);
  list.SetItemCount(10, false);
  EXPECT_EQ(Shown(), "5 6 7 8 9 ");
  list.SetItemCount(10, true);
  EXPECT_EQ(Shown(), "0 1 2 3 4 ");
  list.SetItemCount(0, false);
  EXPECT_EQ(list.ShownCount(), 0);
}

TEST_F(LoopListTest, AChangedTemplateIsSeenAtTheNextRequest) {
  Init(50);
  const Ref<ListItem> before = list.ShownForIndex(0);
  before->mUserIntData2 = 7;
  list.RefreshShown();
  EXPECT_EQ(list.ShownForIndex(0)->mUserIntData2, 7);  // the same object for the same index
  list.FindTemplate("Row")->Object->UiRect().SetHeight(250);
  list.TemplateChanged("Row");
  list.SetItemCount(50, true);
  EXPECT_EQ(Shown(), "0 1 ");
  EXPECT_FALSE(before);
  EXPECT_EQ(list.ContentSize(), 50 * 250);
}

TEST_F(LoopListTest, ItComesToRestWithARowInTheMiddle) {
  list.ItemSnapEnable = true;
  std::string nearest;
  list.SnapNearestChanged.Connect(&list, [&](const Ref<ListItem>& item) { nearest += Format("{0} ", item->mItemIndex); });
  Init(50);
  int drags = 0;
  list.OnDraging = [&] { ++drags; };
  Drag(list, {0, 130});
  for (int i = 0; i < 100; ++i) engine.Step(0.02f);
  EXPECT_EQ(nearest, "0 3 ");  // at its start it rests on the first
  EXPECT_EQ(list.SnapNearestIndex(), 3);
  EXPECT_NEAR(TopOf(3), -200, 0.01);
  EXPECT_EQ(drags, 4);
}
