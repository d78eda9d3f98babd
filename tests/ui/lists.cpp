#include <gtest/gtest.h>

#include "base/Format.h"
#include "engine/input/Gestures.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "shell/MainScene.h"
#include "ui/UIViewController.h"
#include "ui/lists/ElementGridAdapter.h"
#include "ui/lists/ExpandableListAdapter.h"
#include "ui/lists/FeedListAdapter.h"
#include "ui/lists/GridListViewHandler.h"
#include "ui/lists/GroupedGridAdapter.h"
#include "ui/lists/ListViewHandler.h"
#include "ui/lists/LoopingSpinnerListAdapter.h"
#include "ui/lists/PackedGridAdapter.h"
#include "ui/lists/PageListAdapter.h"
#include "ui/lists/SimpleListView.h"
#include "ui/lists/TreeListViewHandler.h"

namespace {

struct NoteModel : TreeElementViewModel {
  explicit NoteModel(int number) : Caption(Format("note {0}", number)) {}
  std::string Caption;
  void SetCaption(std::string caption) { Caption = std::move(caption), OnPropertyChanged<&NoteModel::Caption>(); }
};

struct NoteView : TreeElementView<NoteModel> {
  static inline int bound = 0;  // so often entries were bound
  Ref<::Text> Caption;
  struct Fields : ViewFields<&NoteView::Caption> {};
  void ShowItem() override {
    ++bound;
    Follow<&NoteModel::Caption>(Caption);
  }
};
struct ChapterView : TreeHeaderElementView<TreeHeaderViewModel> {};

struct NoteList : ElementListAdapter<NoteView> {};
struct NoteGrid : ElementGridAdapter<NoteView> {};
struct NoteSpinner : LoopingSpinnerListAdapter<NoteView> {};
struct NotePages : PageListAdapter<NoteView> {};
struct NoteFeed : FeedListAdapter<NoteView> {};

// A log line that opens to 300.
struct LineModel : UICollectionViewModel {
  float ExpandedSize = -1, ExpandedAmount = 0;
  bool HasPendingExpandedSizeChange() const { return ExpandedSize < 0; }
  void SetHasPendingExpandedSizeChange(bool pending) { if (pending) ExpandedSize = -1; }
};
struct LineView : UICollectionView<LineModel> {
  Ref<Button> ExpandBtn;
  struct Fields : ViewFields<&LineView::ExpandBtn> {};
  void SetItemData(LineModel* data, int index) override {
    UICollectionView::SetItemData(data, index);
    Owner().GetOrAdd<LayoutElement>().PreferredHeight = 300;
  }
};
struct LineList : ExpandableListAdapter<LineView> {};

struct ShelfModel;
struct ThingModel : UICollectionViewModel {
  int Id = 1;
  CellType Type = CellType::VALID;
  Ref<ShelfModel> parentCategory;
};
struct ThingView : UICollectionView<ThingModel> {};
struct ShelfModel : BaseViewModel {
  std::vector<std::shared_ptr<ThingModel>> Items;
  std::string Title;
};
struct ShelfView : UIView<ShelfModel> {
  using ElementModel = ShelfModel;
  Ref<Object> Panel;
  struct Fields : ViewFields<&ShelfView::Panel> {};
  void SetItemData(ShelfModel* data) { Panel->SetName(data->Title); }
};
struct ShelfGrid : GroupedGridAdapter<ThingView, ShelfView> {};

struct ChipModel : UICollectionViewModel {
  float Width = 0;
  bool hasPendingFlexibleWidthChange = false;
};
struct ChipView : UICollectionView<ChipModel> {
  Ref<HorizontalLayoutGroup> layout;
  struct Fields : ViewFields<&ChipView::layout> {};
  using UICollectionView::SetItemData;
  void SetItemData(ChipModel* data, std::function<void()> onFinish) {
    layout->Padding = {data->Width, 50, 0, 0};
    StartRoutine([onFinish]() -> Routine {
      co_await NextFrame();
      onFinish();
    });
  }
};
struct ChipGrid : PackedGridAdapter<ChipView> {};

template <class... Types> struct All : Registered<Types>... {};
const All<NoteView, ChapterView, NoteList, NoteGrid, NoteSpinner, NotePages, NoteFeed, LineView, LineList, ThingView,
          ShelfView, ShelfGrid, ChipView, ChipGrid> registered;

ElementList<NoteModel> Notes(int count) {
  auto notes = std::make_shared<std::vector<std::shared_ptr<NoteModel>>>();
  for (int i = 0; i < count; ++i) notes->push_back(std::make_shared<NoteModel>(i));
  return notes;
}

class Lists : public testing::Test {
 protected:
  Lists() {
    UIViewController::Clear();
    BuildMainScene();
    engine.Step(0);
  }
  // 350 wide and 500 high; elements are 100 by 100.
  template <class List>
  List& Make() {
    Object& canvas = engine.Scene().AddChild("canvas");
    canvas.Add<Canvas>();
    Object& area = canvas.AddChild("list");
    area.UiRect().SizeDelta = {350, 500};
    List& list = area.Add<List>();
    list.Furnish();
    if constexpr (std::derived_from<List, ListAdapter>) list.ItemPrefab->UiRect().SizeDelta = {100, 100};
    return list;
  }
  static LoopListView& WithTemplate(LoopListView& list, std::string_view type, const std::string& name) {
    list.AddTemplate(type, name);
    list.FindTemplate(name)->Object->UiRect().SizeDelta = {100, 100};
    return list;
  }
  // What the rows in view say, from the top down.
  static std::string Read(Object& list) {
    std::vector<std::pair<float, std::string>> captions;
    for (const auto& text : list.GetAllInChildren<::Text>(false)) captions.emplace_back(-text->Owner().Position().y, text->Value);
    std::stable_sort(captions.begin(), captions.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::string all;
    for (const auto& [place, caption] : captions) all += caption.substr(caption.find(' ') + 1) + " ";
    return all;
  }

  Engine engine;
};

}  // namespace

TEST_F(Lists, ARowShowsItsOwnEntryHoweverOftenItWasUsed) {
  LoopListView& list = WithTemplate(Make<LoopListView>(), "NoteView", "Note");
  const auto notes = Notes(10000);
  ListViewHandler<NoteView> handler;
  handler.InitListView(list, "Note", notes);
  for (int i = 0; i < 200; ++i) handler.JumpTo(i * 7919 % 9990);
  handler.JumpTo(40);
  EXPECT_EQ(Read(list.Owner()).substr(0, 15), "40 41 42 43 44 ");
  (*notes)[2]->SetCaption("note wrong");
  (*notes)[41]->SetCaption("note new");
  EXPECT_EQ(Read(list.Owner()).substr(0, 16), "40 new 42 43 44 ");
  EXPECT_LT(list.Owner().GetAllInChildren<NoteView>().size(), 30u);
}

TEST_F(Lists, AListAsksForMoreUntilNothingNewComes) {
  LoopListView& list = WithTemplate(Make<LoopListView>(), "NoteView", "Note");
  ListViewHandler<NoteView> handler;
  int fetches = 0;
  handler.InitListView(list, "Note", Notes(8), [&](auto completed) { ++fetches, completed(Notes(12)); });
  list.OnDraging();
  EXPECT_EQ(fetches, 0) << "The end is still far.";
  handler.JumpTo(7);
  list.OnDraging();
  EXPECT_EQ(list.ItemCount(), 12);
  for (int i = 0; i < 5; ++i) handler.JumpTo(11), list.OnDraging();
  EXPECT_EQ(fetches, 2);
}

TEST_F(Lists, AListTellsWhichEntryItSnapsTo) {
  LoopListView& list = WithTemplate(Make<LoopListView>(), "NoteView", "Note");
  ListViewHandler<NoteView> handler;
  int snapped = -1;
  handler.RegisterOnSnapChanged([&](int index) { snapped = index; });
  ListViewHandler<NoteView>::SetElementWidth(list, "Note", 333);
  handler.InitListView(list, "Note", Notes(50));
  EXPECT_EQ(list.Owner().GetInChildren<NoteView>()->Owner().UiRect().SizeDelta.x, 333);
  list.ItemSnapEnable = true;
  handler.JumpTo(20);
  for (int i = 0; i < 3; ++i) engine.Step(0.1f);
  EXPECT_EQ(snapped, list.SnapNearestIndex());
  EXPECT_GE(snapped, 20);
}

TEST_F(Lists, AListMayGrowWhereItsOwnerKeepsIt) {
  LoopListView& list = WithTemplate(Make<LoopListView>(), "NoteView", "Note");
  ListViewHandler<NoteView> handler;
  const auto notes = Notes(8);
  handler.InitListView(list, "Note", notes, [&](auto completed) {
    if (notes->size() < 16) notes->insert(notes->end(), 4, std::make_shared<NoteModel>(0));
    completed(notes);
  });
  for (int i = 0; i < 5; ++i) handler.JumpTo(list.ItemCount() - 1), list.OnDraging();
  EXPECT_EQ(list.ItemCount(), 16);
}

TEST_F(Lists, AGridPutsAsManyCellsInARowAsFit) {
  LoopListView& list = Make<LoopListView>();
  list.AddTemplate("ElementGroup", "Row");
  Object& row = *list.FindTemplate("Row")->Object;
  Object& cell = Templates::Find("NoteView")->CopyTo(row);
  row.UiRect().SizeDelta = cell.UiRect().SizeDelta = {100, 100};
  row.Get<ElementGroup>()->mItemList = {cell.Get<LoopListViewItem2>()};
  GridListViewHandler<NoteView> handler;
  handler.InitListView(list, "Row", Notes(5));
  EXPECT_EQ(handler.GetMaxRowCount(), 2);
  const auto& cells = list.ShownAt(0)->mCachedRectTransform->Owner().Get<ElementGroup>()->mItemList;
  ASSERT_EQ(cells.size(), 3u);
  EXPECT_FLOAT_EQ(cells[1]->RectTransform().AnchoredPosition.x, 125);
  EXPECT_EQ(Read(list.Owner()), "0 1 2 3 4 ");
  for (const auto& [width, rows] : {std::pair{90.f, 5}, {260.f, 3}, {350.f, 2}}) {
    list.Owner().UiRect().SetWidth(width);
    handler.OnViewPortSizeChanged(true);
    EXPECT_EQ(handler.GetMaxRowCount(), rows);
    EXPECT_EQ(Read(list.Owner()), "0 1 2 3 4 ");
  }
}

TEST_F(Lists, AListCanAskForRoomForAllOfItsRows) {
  auto& list = Make<NoteList>();
  engine.Step(0);
  list.SetItems(*Notes(7));
  for (const auto& [fits, wanted] : {std::pair{true, 700.f}, {false, -1.f}}) {
    list.FitsRows = fits;
    EXPECT_EQ(list.Wish(Axis::Vertical).preferred, wanted);
  }
}

TEST_F(Lists, CellsGrowUntilTheirRowIsFull) {
  auto& grid = Make<NoteGrid>();
  grid.RowMargin = 20;
  engine.Step(0);
  grid.SetItems(*Notes(3));
  engine.Step(0);
  const auto box = [](const auto& of) { return of.Owner().UiRect().WorldRect(); };
  const auto cells = grid.VisibleViews();
  ASSERT_EQ(cells.size(), 3u);
  EXPECT_FLOAT_EQ(box(*cells[0]).x, box(grid).x + 20);
  EXPECT_FLOAT_EQ(box(*cells[2]).x + box(*cells[2]).width, box(grid).x + box(grid).width - 20);
}

// The player turns to another page while it gets its entries.
TEST_F(Lists, ARowFilledWhileNobodySeesItKeepsItsEntry) {
  auto& grid = Make<NoteGrid>();
  engine.Step(0);
  grid.Owner().SetActive(false);
  const auto notes = Notes(2);
  grid.SetItems(*notes);
  grid.Owner().SetActive(true);
  ASSERT_EQ(grid.VisibleViews().size(), 2u);
  EXPECT_EQ(grid.VisibleViews()[1]->ViewModelBase(), (*notes)[1].get());
}

TEST_F(Lists, ATreeCountsOnlyWhatIsOpen) {
  const auto tree = std::make_shared<TreeListDataHandler>();
  TreeListDataHandler::HeaderList headers;
  for (const int children : {2, 0, 3}) {
    headers.push_back(std::make_shared<TreeHeaderViewModel>());
    for (int i = 0; i < children; ++i) headers.back()->AddChild(std::make_shared<NoteModel>(i));
  }
  EXPECT_EQ(tree->GetTotalItemAndChildCount(), 0);
  EXPECT_EQ(tree->QueryTreeItemByTotalIndex(0), nullptr);
  tree->Init(headers, true);
  EXPECT_EQ(tree->GetTotalItemAndChildCount(), 8);
  EXPECT_EQ(tree->QueryTreeItemByTotalIndex(5)->mTreeItemIndex, 2);
  EXPECT_EQ(tree->QueryTreeItemByTotalIndex(5)->GetChildIndex(5), 0);
  tree->ToggleItemExpand(0);
  EXPECT_EQ(tree->GetTotalItemAndChildCount(), 6);
  EXPECT_FALSE(tree->QueryTreeItemByTotalIndex(2)->IsChild(2));
}

TEST_F(Lists, TheHeadOfASectionStaysAtTheTopUntilTheNextOnePushesIt) {
  LoopListView& list = WithTemplate(WithTemplate(Make<LoopListView>(), "ChapterView", "Chapter"), "NoteView", "Note");
  const auto tree = std::make_shared<TreeListDataHandler>();
  TreeListDataHandler::HeaderList headers;
  for (const char* name : {"part one", "part two"}) {
    headers.push_back(std::make_shared<TreeHeaderViewModel>());
    headers.back()->DisplayName = name;
    for (int i = 0; i < 9; ++i) headers.back()->AddChild(std::make_shared<NoteModel>(i));
  }
  tree->Init(headers, true);
  TreeListViewHandler<ChapterView, NoteView> handler;
  handler.InitListView(list, tree, "Chapter", "Note");
  Object& head = Templates::Find("ChapterView")->CopyTo(list.Owner());
  head.UiRect().AnchorMin = head.UiRect().AnchorMax = head.UiRect().Pivot = {0.5f, 1};
  head.UiRect().SizeDelta = {350, 60};
  const auto top = [](Object& object) { return object.UiRect().WorldRect().Top(); };
  handler.AddStickeyHeadHandler(*head.Get<ChapterView>());
  EXPECT_FALSE(head.ActiveSelf());
  const auto scrollTo = [&](int row, float below) { list.MoveTo(row, -below); };
  scrollTo(3, 10);
  EXPECT_TRUE(head.ActiveSelf());
  EXPECT_EQ(head.Get<ChapterView>()->Title->Value, "part one");
  EXPECT_FLOAT_EQ(top(head), top(list.Owner()));
  scrollTo(9, 70);  // 30 are left of the last row
  EXPECT_FLOAT_EQ(top(head), top(list.Owner()) + 30);
  scrollTo(12, 10);
  EXPECT_EQ(head.Get<ChapterView>()->Title->Value, "part two");

  scrollTo(3, 10);
  ChapterView& shown = *head.Get<ChapterView>();
  shown.OnExpandClicked(shown.ViewModel());
  EXPECT_EQ(list.ItemCount(), 11);
  EXPECT_EQ(shown.Title->Value, "part two");  // its rows are at the top now
}

TEST_F(Lists, AdaptersShowWhatIsSetOnceTheyHaveStarted) {
  NoteList& list = Make<NoteList>();
  int inits = 0;
  for (int i = 0; i < 2; ++i) list.InitAdapter([&] { ++inits, list.SetItems(*Notes(10000)); });
  EXPECT_EQ(inits, 0);
  engine.Step(0.1f);
  EXPECT_EQ(inits, 1);
  EXPECT_EQ(Read(list.Owner()).substr(0, 10), "0 1 2 3 4 ");
  list.ScrollTo(9000);
  EXPECT_EQ(Read(list.Owner()).substr(0, 10), "9000 9001 ");
}

TEST_F(Lists, AGridFetchesItsNextPageAhead) {
  NoteGrid& grid = Make<NoteGrid>();
  grid.preFetchedItemsCount = 10;
  grid.totalCapacity = 45;
  int fetches = 0;
  engine.Step(0.1f);
  grid.SetItems(*Notes(15));
  grid.FetchMore = [&] { ++fetches; return *Notes(15); };
  for (int i = 0; i < 5; ++i) engine.Step(0.1f);
  EXPECT_EQ(grid.Data.Count(), 30) << "15 are in view, and 10 should wait below.";
  grid.ScrollTo(29);
  for (int i = 0; i < 20; ++i) grid.ScrollTo(grid.Data.Count() - 1), engine.Step(0.1f);
  EXPECT_EQ(grid.Data.Count(), 45);
  EXPECT_EQ(fetches, 2);
}

TEST_F(Lists, AFeedEndsWithAnEmptyAnswer) {
  NoteFeed& feed = Make<NoteFeed>();
  feed.preFetchedItemsCount = 5;
  int fetches = 0;
  std::function<void(const NoteFeed::Items&)> answer;
  feed.InitAdapter([&] { feed.SetItems(*Notes(3)); }, [&](auto completed) { ++fetches, answer = completed; });
  for (int i = 0; i < 3; ++i) engine.Step(0.1f);
  EXPECT_EQ(fetches, 1) << "One at a time.";
  answer(*Notes(2));
  engine.Step(0.1f);
  answer({});
  for (int i = 0; i < 3; ++i) engine.Step(0.1f);
  EXPECT_EQ(fetches, 2);
  EXPECT_EQ(feed.Data.Count(), 5);
}

// Their pictures aren't loaded again, and a carousel in them stays at its page.
TEST_F(Lists, RowsInViewStayAsTheyAreWhenMoreComesBelow) {
  NoteFeed& feed = Make<NoteFeed>();
  NoteGrid& grid = Make<NoteGrid>();
  engine.Step(0.1f);
  const auto boundBy = [](const auto& action) {
    NoteView::bound = 0;
    action();
    return NoteView::bound;
  };
  feed.SetItems(*Notes(8));
  EXPECT_EQ(boundBy([&] { feed.InsertItems(*Notes(4)); }), 0);
  EXPECT_EQ(feed.ItemsCount(), 12);
  grid.SetItems(*Notes(4));  // three in a row
  EXPECT_EQ(boundBy([&] { grid.OnDataRetrieved(*Notes(4)); }), 5);
  EXPECT_EQ(Read(grid.Owner()), "0 1 2 3 0 1 2 3 ");
  EXPECT_EQ(boundBy([&] { grid.OnDataRetrieved(*Notes(10)); }), 9);
  EXPECT_EQ(boundBy([&] { grid.OnDataRetrieved(*Notes(10)); }), 0);
  EXPECT_EQ(grid.ItemsCount(), 28);
}

TEST_F(Lists, ASpinnerAndACarouselTellWhatTheyShow) {
  NoteSpinner& spinner = Make<NoteSpinner>();
  NotePages& pages = Make<NotePages>();
  pages.ItemPrefab->UiRect().SizeDelta = {350, 500};
  int page = -1;
  pages.OnPageChanged = [&](int shown) { page = shown; };
  engine.Step(0.1f);
  spinner.ChangeItemsCountWithChecks(2);
  EXPECT_EQ(spinner.ItemsCount(), 4);
  pages.SetItems(*Notes(4));
  EXPECT_EQ(page, 0);
  pages.ScrollToPage(2, 0.5f);
  for (int i = 0; i < 10; ++i) engine.Step(0.1f);
  EXPECT_EQ(page, 2);
  EXPECT_TRUE(pages.IsPage(2));
}

TEST_F(Lists, ASwipeTurnsOnePage) {
  NotePages& pages = Make<NotePages>();
  pages.ItemPrefab->UiRect().SizeDelta = {350, 500};
  engine.Step(0.1f);
  Drag(pages, {0, 100});  // before there is any
  pages.SetItems(*Notes(5));
  std::string shown;
  for (const float pixels : {60, 300, 15, -60, -450, 60, -60}) {
    Drag(pages, {0, pixels});
    for (int i = 0; i < 10; ++i) engine.Step(0.1f);
    shown += Format("{0} ", pages.NearestItem());
  }
  EXPECT_EQ(shown, "1 2 2 1 0 1 0 ");
}

TEST_F(Lists, WhereSeveralPagesAreInViewNoneIsSkippedOrTakenBack) {
  NotePages& pages = Make<NotePages>();
  pages.ItemPrefab->UiRect().SizeDelta = {350, 270};
  engine.Step(0.1f);
  pages.SetItems(*Notes(10));
  std::string shown;
  for (const float pixels : {60, 60, -60, 480, 60, 60, 60, 60, 60, -60, -60, -300}) {
    Drag(pages, {0, pixels});
    for (int i = 0; i < 10; ++i) engine.Step(0.1f);
    shown += Format("{0} ", pages.NearestItem());
  }
  EXPECT_EQ(shown, "1 2 1 3 4 5 6 7 8 7 6 5 ");
  pages.ScrollToPage(9, 0.1f);
  for (int i = 0; i < 5; ++i) engine.Step(0.1f);
  Drag(pages, {0, -60});
  for (int i = 0; i < 10; ++i) engine.Step(0.1f);
  EXPECT_EQ(pages.NearestItem(), 8);
}

TEST_F(Lists, ATappedLineOpensAndTheOneBeforeIsDoneAtOnce) {
  LineList& list = Make<LineList>();
  engine.Step(0.1f);
  const LineList::Items lines = {std::make_shared<LineModel>(), std::make_shared<LineModel>()};
  list.SetItems(lines);
  const auto tap = [&](int line) { list.VisibleItem(line)->Root->Get<LineView>()->ExpandBtn->Clicked.Emit(); };
  tap(0);
  engine.Step(0.1f);
  EXPECT_GT(list.SizeOf(0), 100);
  EXPECT_LT(list.SizeOf(0), 300);
  tap(1);
  EXPECT_FLOAT_EQ(list.SizeOf(0), 300);
  tap(0);
  for (int i = 0; i < 3; ++i) engine.Step(0.1f);
  EXPECT_FLOAT_EQ(list.SizeOf(0), 100);
  EXPECT_FLOAT_EQ(list.SizeOf(1), 300);
}

TEST_F(Lists, SectionsOfAGridBeginWithTheirTitle) {
  ShelfGrid& grid = Make<ShelfGrid>();
  grid.ItemPrefab->AddChild("sold out").SetActive(false);
  engine.Step(0.1f);
  std::vector<std::shared_ptr<ShelfModel>> shelves;
  for (const int things : {5, 2}) {
    auto& shelf = shelves.emplace_back(std::make_shared<ShelfModel>());
    shelf->Title = Format("{0} things", things);
    for (int i = 0; i < things; ++i) shelf->Items.push_back(std::make_shared<ThingModel>());
  }
  grid.ResetData(shelves);
  EXPECT_EQ(grid.Data.size(), 15u);
  std::string titles;
  for (const auto& row : grid.Owner().GetAllInChildren<ShelfView>(false))
    titles += row->Panel->ActiveSelf() ? row->Panel->Name() + "|" : "-|";
  EXPECT_EQ(titles, "5 things|-|-|2 things|-|");
  const auto things = grid.Owner().GetAllInChildren<ThingView>(false);
  EXPECT_EQ(things.size(), 7u);
  for (const auto& thing : things) EXPECT_FALSE(thing->Owner().Child(0).ActiveSelf());
}

TEST_F(Lists, ChipsAreAsWideAsTheirTextAndFillTheirLines) {
  ChipGrid& grid = Make<ChipGrid>();
  grid.CellsPerGroup = 100;
  engine.Step(0.1f);
  ChipGrid::Items chips;
  for (const float width : {80.f, 130.f, 200.f, 300.f}) chips.push_back(std::make_shared<ChipModel>()), chips.back()->Width = width;
  grid.SetItems(chips);
  for (int i = 0; i < 3; ++i) engine.Step(0.1f);
  std::vector<float> widths;
  for (const auto& chip : grid.VisibleViews()) widths.push_back(chip->RectTransform().Width());
  EXPECT_EQ(widths, (std::vector<float>{100, 150, 220, 320}));
  EXPECT_EQ(grid.SizeOf(0), 150);  // three lines
}

TEST_F(Lists, AShortListIsBuiltAnewEachTime) {
  SimpleListView& list = engine.Scene().AddChild("list").Add<SimpleListView>();
  list.Content = &list.Owner();
  list.Template = &Templates::Find("NoteView")->CopyTo(list.Owner());
  SimpleListViewHandler<NoteView> handler;
  handler.InitListView(list, Notes(3));
  handler.SetNewItemList(Notes(2));
  EXPECT_EQ(list.Owner().GetAllInChildren<NoteView>(false).size(), 2u);
  EXPECT_EQ(list.Owner().Child(2).Get<NoteView>()->Caption->Value, "note 1");
}

// The tap on a result that waits, for one, opens it, and then the lobby lists something else.
TEST_F(Lists, AnEntryOutlivesTheTapThatChangesItsList) {
  const auto outlives = [this](const BaseViewModel* entry, const std::function<void()>& change) {
    const Ref<const BaseViewModel> tapped = entry;
    change();
    EXPECT_TRUE(tapped);
    engine.Step(0);
    EXPECT_FALSE(tapped);
  };
  NoteList& list = Make<NoteList>();
  ShelfGrid& grid = Make<ShelfGrid>();
  engine.Step(0.1f);
  list.SetItems(*Notes(3));
  outlives(list.Data[0].get(), [&] { list.RemoveItemsFrom(0, 1); });
  outlives(list.Data[0].get(), [&] { list.SetItems(*Notes(1)); });

  const auto shelf = std::make_shared<ShelfModel>();
  shelf->Items = {std::make_shared<ThingModel>()};
  grid.ResetData({shelf});
  const BaseViewModel* thing = shelf->Items[0].get();
  shelf->Items.clear();
  outlives(thing, [&] { grid.ResetData({}); });

  SimpleListView& rows = engine.Scene().AddChild("rows").Add<SimpleListView>();
  rows.Content = &rows.Owner();
  rows.Template = &Templates::Find("NoteView")->CopyTo(rows.Owner());
  SimpleListViewHandler<NoteView> handler;
  handler.InitListView(rows, Notes(1));
  outlives(rows.Owner().Child(1).Get<NoteView>()->ViewModelBase(), [&] { handler.SetNewItemList(Notes(0)); });

  LoopListView& book = WithTemplate(WithTemplate(Make<LoopListView>(), "ChapterView", "Chapter"), "NoteView", "Note");
  auto chapters = std::make_shared<TreeListDataHandler>();
  chapters->Addheader(std::make_shared<TreeHeaderViewModel>(), true);
  const BaseViewModel* chapter = chapters->GetItemDataByIndex(0);
  TreeListViewHandler<ChapterView, NoteView> tree;
  tree.InitListView(book, std::exchange(chapters, nullptr), "Chapter", "Note");
  outlives(chapter, [&] { tree.SetTreeListDataHandler(std::make_shared<TreeListDataHandler>(), true); });
}
