/*
 * Shows a list whose rows the owner makes on request from named templates. Init connects the
 * scroll view once and stores the request; from then on movements, new counts and new window sizes
 * let core_ ask RowFor for rows that are lacking. RowFor calls the owner's request, which gets a
 * used or new object from Take. After movements and count changes the row nearest to the middle is
 * looked up, and late frames pull it there when snapping is on.
 */
#include "engine/ui/lists/LoopListView.h"

#include "base/Require.h"
#include "engine/scene/Object.h"
#include "engine/ui/Template.h"
#include "engine/ui/lists/ListSnap.h"

float ListItem::ItemSizeWithPadding() const {
  if (!mCachedRectTransform) return mPadding;
  return Along(mCachedRectTransform->Size(), mParentListView ? mParentListView->ListAxis() : Axis::Vertical) + mPadding;
}

ScrollView& LoopListView::Scroll() const { return *Get<ScrollView>(); }

void LoopListView::Connect() {
  if (std::exchange(isConnected_, true)) return;
  ScrollView& scroll = Scroll();
  core_.Attach(scroll);
  core_.Ask = [this](int index) { return RowFor(index); };
  for (const ItemTemplate& pattern : Templates) if (pattern.Object) pattern.Object->SetActive(false);
  scroll.Moved.Connect(this, [this] {
    core_.Update();
    FindNearest();
  });
  scroll.Dragged.Connect(this, [this](Vec2) { if (OnDraging) OnDraging(); });
  scroll.DragEnded.Connect(this, [this](Vec2) { if (OnEndDrag) OnEndDrag(); });
}

void LoopListView::Init(int count, Request request) {
  Connect();
  // Stored before the count is set, since that already asks for the rows in view.
  request_ = std::move(request);
  SetItemCount(count, true);
}

void LoopListView::SetItemCount(int count, bool resetPosition) {
  if (!isConnected_) return;
  // 100 stands in for the row sizes until the first row gives its own.
  if (resetPosition) core_.Reset(count, 100);
  else core_.SetCount(count);
  FindNearest();
}

void LoopListView::MoveTo(int index, float offset) {
  if (index < 0 || index >= ItemCount()) return;
  Scroll().StopMovement();
  // A row that starts at 500 with an offset of 20 gives 480, so it stands 20 below the window's
  // beginning; near the end the list stops earlier.
  for (int pass = 0; pass < 2; ++pass) core_.MoveTo(core_.OffsetFor(index, 0, 0) - offset);  // what it passed has its true size now
}

// Rows

LoopListView::ItemTemplate* LoopListView::FindTemplate(std::string_view name) {
  for (ItemTemplate& pattern : Templates) if (pattern.Name == name && pattern.Object) return &pattern;
  return nullptr;
}

void LoopListView::AddTemplate(std::string_view type, std::string name) {
  const Object* pattern = ::Templates::Find(type);
  Require(pattern != nullptr, "the element of a list has a template");
  added_.push_back(pattern->Copy());
  Templates.push_back({added_.back().get(), std::move(name)});
}

Ref<ListItem> LoopListView::Take(std::string_view templateName) {
  const ItemTemplate* pattern = FindTemplate(templateName);
  return pattern ? core_.Take(templateName, [&]() -> Object& { return Make(*pattern); }).Get<ListItem>() : nullptr;
}

Object& LoopListView::Make(const ItemTemplate& pattern) {
  Object& made = pattern.Object->CopyTo(Scroll().Content->Owner());
  made.SetActive(true);
  // A view that derives from ListItem is its own item; others get a plain one, so that Take finds
  // an item on them too.
  if (!made.Get<ListItem>()) made.Add<PlainListItem>();
  const auto item = made.Get<ListItem>();
  item->mParentListView = this;
  item->mItemTemplateName = pattern.Name;
  item->mCachedRectTransform = &made.UiRect();
  item->mPadding = pattern.Padding;
  return made;
}

ListCore::Item LoopListView::RowFor(int index) {
  const Ref<ListItem> item = request_ ? request_(*this, index) : nullptr;
  if (!item) return {};
  // Set after the request has returned, so the request can't read the new entry from the item. The
  // size is taken last, when the row is filled.
  item->mItemIndex = index;
  return {&item->mCachedRectTransform->Owner(), item->ItemSizeWithPadding()};
}

Ref<ListItem> LoopListView::ShownAt(int position) const {
  const auto rows = core_.Shown();
  return position >= 0 && position < int(rows.size()) ? rows[std::size_t(position)]->item.object->Get<ListItem>() : nullptr;
}

Ref<ListItem> LoopListView::ShownForIndex(int index) const {
  const auto* row = core_.Find(index);
  return row ? row->item.object->Get<ListItem>() : nullptr;
}

Vec2 LoopListView::CornerOf(const ListItem& item, Corner corner) const {
  const RectTransform& rect = *item.mCachedRectTransform, &window = *Scroll().Viewport;
  const ::Rect area = rect.Rect(), frame = window.Rect();
  const float x = corner == Corner::LeftBottom || corner == Corner::LeftTop ? area.x : area.Right();
  const float y = corner == Corner::LeftBottom || corner == Corner::RightBottom ? area.y : area.Top();
  // Adds up the positions of content, row and corner, which holds as long as neither is rotated or
  // scaled. With the window's top at 200, a corner at 230 gives y = 30.
  const Vec2 inWindow = Scroll().Content->LocalPosition() + rect.LocalPosition() + Vec2{x, y};
  return inWindow - Vec2{frame.x, frame.Top()};
}

// Snapping

void LoopListView::FindNearest() {
  if (!ItemSnapEnable) return;
  const int nearest = NearestRow(core_);
  // When no row is shown, -1 is remembered but not told, so the next nearest row is told even if
  // it is the same as before.
  if (std::exchange(nearest_, nearest) != nearest && nearest >= 0) SnapNearestChanged.Emit(ShownForIndex(nearest));
}

void LoopListView::OnLateFrame() {
  if (!isConnected_) return;
  if (std::exchange(window_, Scroll().Viewport->Size()) != Scroll().Viewport->Size()) core_.Update();
  if (ItemSnapEnable) SnapToNearest(core_);
}

void LoopListView::Furnish() { Owner().GetOrAdd<ScrollView>().Furnish(); }
