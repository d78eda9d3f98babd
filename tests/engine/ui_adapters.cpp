/*
 * Runs list adapters inside a real scroll view and checks which rows they show and where they
 * stand. Three small adapters cover rows sized by their content, a grid and a row of pages.
 * MakeList builds the list around one of them, and the engine has to step once before the list is
 * initialized and takes data. Most checks compare the indexes of the rows in view, joined to a
 * text.
 */
#include "base/Format.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/lists/DataKeeper.h"
#include "engine/ui/lists/DiscreteScrollbar.h"
#include "engine/ui/lists/GridAdapter.h"
#include "tests/engine/ui_fixture.h"

namespace {

// Each entry is the height that its row wants.
class Notes : public ListAdapter {
 public:
  struct Fields : ListAdapter::Fields {};
  DataKeeper<float> Data{*this};

 private:
  // The fitter works only between MarkForRebuild and UnmarkForRebuild; at other times it is off
  // and leaves the row's height alone.
  struct Holder : ItemViewsHolder {
    Ref<ContentSizeFitter> fitter;
    void CollectViews() override { fitter = Root->Get<ContentSizeFitter>(); fitter->SetEnabled(false); }
    void MarkForRebuild() override { fitter->SetEnabled(true); }
    void UnmarkForRebuild() override { fitter->SetEnabled(false); }
  };
  std::unique_ptr<ItemViewsHolder> CreateViewsHolder(int itemIndex) override {
    auto holder = std::make_unique<Holder>();
    holder->Init(*ItemPrefab, ContentObject(), itemIndex);
    return holder;
  }
  void UpdateViewsHolder(ItemViewsHolder& holder) override {
    holder.Root->Get<LayoutElement>()->PreferredHeight = Data[holder.ItemIndex];
    // The new wish can change the height of the row, so a further pass is asked for.
    ScheduleTwinPass();
  }
};

class Wardrobe : public GridAdapter {
 public:
  struct Fields : GridAdapter::Fields {};

 private:
  std::unique_ptr<CellViewsHolder> CreateCellViewsHolder() override { return std::make_unique<CellViewsHolder>(); }
  // The name tells a test which index the cell was last filled with.
  void UpdateCellViewsHolder(CellViewsHolder& holder) override { holder.Root->SetName(Format("{0}", holder.ItemIndex)); }
};

class Carousel : public ListAdapter {
 public:
  struct Fields : ListAdapter::Fields {};

 private:
  std::unique_ptr<ItemViewsHolder> CreateViewsHolder(int itemIndex) override {
    auto holder = std::make_unique<ItemViewsHolder>();
    holder->Init(*ItemPrefab, ContentObject(), itemIndex);
    return holder;
  }
  void UpdateViewsHolder(ItemViewsHolder&) override {}
};

class AdapterTest : public UiTest {
 protected:
  template <class Adapter>
  Adapter& MakeList(Vec2 cell) {
    Adapter& list = Make<Adapter>("list", {0, 0, 350, 500});
    // The scroll view must be there before Scroll is used on the next line. isRow is read here, so
    // a test sets it before the call.
    list.Owner().template Add<ScrollView>().Horizontal = isRow;
    list.Scroll().Vertical = !isRow;
    list.Furnish();
    list.ItemPrefab = &MakeBox("row", {0, 0, cell.x, cell.y}).Owner();
    return list;
  }
  bool isRow = false;
  static std::string Visible(const ListAdapter& list) {
    std::string text;
    for (const auto* item : list.VisibleItems()) text += Format("{0} ", item->ItemIndex);
    return text;
  }
};

}  // namespace

TEST_F(AdapterTest, RowsTakeTheSizeOfTheirContentOnceTheListHasStarted) {
  Notes& list = MakeList<Notes>({350, 100});
  list.ItemPrefab->Add<LayoutElement>();
  list.ItemPrefab->Add<ContentSizeFitter>().VerticalFit = FitMode::PreferredSize;
  int started = 0;
  list.Initialized.Connect(&list, [&] {
    ++started;
    list.Data.ResetItems({200, 250, 120, 90, 400});
  });
  EXPECT_FALSE(list.IsInitialized());
  engine.Step(0.1f);
  engine.Step(0.1f);
  EXPECT_EQ(started, 1);
  // The view is 500 high: 200 + 250 leaves 50 free, and the third row fills it.
  EXPECT_EQ(Visible(list), "0 1 2 ");
  EXPECT_EQ(list.SizeOf(1), 250);

  list.Data.InsertOneAtStart(60, true);  // what is in view stays
  EXPECT_NEAR(list.Scroll().Offset().y, 60, 200);
  list.Data.RemoveItems(1, 2);
  // Without the old 200 and 250, the rows are 60, 120, 90 and 400.
  EXPECT_EQ(list.ItemsCount(), 4);

  list.SmoothScrollTo(3, 0.5f, 1, 1);
  for (int i = 0; i < 10; ++i) engine.Step(0.1f);
  EXPECT_EQ(Visible(list), "1 2 3 ");
  // The end of the last row rests on the end of the view. The first row counts as 200 and not as
  // 60, because it was not measured.
  EXPECT_NEAR(list.Scroll().Offset().y, 200 + 120 + 90 + 400 - 500, 0.1);  // the first row was never seen
  EXPECT_TRUE(list.IsItemVisible(3));
  list.ResizeItem(3, 500);
  EXPECT_EQ(list.SizeOf(3), 500);
}

TEST_F(AdapterTest, AGridHasAsManyColumnsAsFit) {
  Wardrobe& grid = MakeList<Wardrobe>({100, 100});
  engine.Step(0.1f);
  grid.ResetItems(50);
  engine.Step(0.1f);
  EXPECT_EQ(grid.CellsInGroup(), 3);
  EXPECT_EQ(grid.VisibleCellCount(), 15);
  const Rect first = grid.VisibleCell(0)->Root->UiRect().WorldRect();
  // Three cells of 100 leave 50 of the 350, half on each side. Five rows fill the 500, so the
  // upper one starts at y = 400.
  EXPECT_EQ(first, (Rect{25, 400, 100, 100}));
  EXPECT_EQ(grid.VisibleCell(4)->Root->Name(), "4");

  grid.ScrollTo(49);
  // 50 cells make 16 full rows and one of 2, so the last five rows hold 4 * 3 + 2.
  EXPECT_EQ(grid.VisibleCellCount(), 14);
  EXPECT_EQ(grid.VisibleCell(13)->ItemIndex, 49);
  grid.Owner().UiRect().SetWidth(420);
  engine.Step(0.1f);
  EXPECT_EQ(grid.CellsInGroup(), 4);
  // With four columns the cells are grouped anew, and the first one in view must begin a row.
  EXPECT_EQ(grid.VisibleCell(0)->ItemIndex % 4, 0);
}

TEST_F(AdapterTest, AnEndlessListHasNoLastRow) {
  Notes& list = MakeList<Notes>({350, 200});
  list.IsEndless = true;
  list.ItemPrefab->Add<LayoutElement>();
  list.ItemPrefab->Add<ContentSizeFitter>();
  engine.Step(0.1f);
  list.Data.ResetItems({200, 200, 200, 200});
  EXPECT_EQ(Visible(list), "0 1 2 ");
  // 40 drags of 200 are 8000, ten times round the four rows, so the same rows are back in view.
  for (int i = 0; i < 40; ++i) Drag(list, {0, 200}, 2);
  EXPECT_EQ(Visible(list), "0 1 2 ");
  Drag(list, {0, -200}, 2);
  // Going back from the first row leads to the last one.
  EXPECT_EQ(Visible(list), "3 0 1 ");
}

TEST_F(AdapterTest, ACarouselRestsOnAPageAndSaysWhich) {
  isRow = true;
  Carousel& pages = MakeList<Carousel>({350, 500});
  pages.SnapsToItems = true;
  DiscreteScrollbar& dots = Make<DiscreteScrollbar>("dots", {0, 0, 350, 40}, &pages.Owner());
  // Asked for as a function, since the pages come only later with ResetItems.
  dots.PageCount = [&] { return pages.ItemsCount(); };
  std::string shown;
  pages.NearestChanged.Connect(&pages, [&](int page) { shown += Format("{0} ", page); });
  engine.Step(0.1f);
  pages.ResetItems(5);
  // 200 is more than half of a page of 350, so page 1 is now the nearest and the list comes to
  // rest there.
  Drag(pages, {-200, 0});
  for (int i = 0; i < 50; ++i) engine.Step(0.02f);
  EXPECT_EQ(shown, "0 1 ");
  EXPECT_NEAR(pages.Scroll().Offset().x, 350, 0.01);
  // Five dots are centred on 175, so the third stands there and the fourth one distance of 66
  // further right.
  TapAt({175 + 66, 20});  // the fourth dot
  for (int i = 0; i < 50; ++i) engine.Step(0.02f);
  EXPECT_EQ(dots.CurrentPage(), 3);
  EXPECT_EQ(Visible(pages), "3 ");
}
