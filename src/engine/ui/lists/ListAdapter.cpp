#include "engine/ui/lists/ListAdapter.h"

#include <cmath>

#include "engine/loop/Engine.h"
#include "engine/scene/Object.h"
#include "engine/ui/Layout.h"
#include "engine/ui/lists/ListSnap.h"

ScrollView& ListAdapter::Scroll() const { return *Get<ScrollView>(); }

void ListAdapter::OnStart() {
  if (std::exchange(initialized_, true)) return;
  core_.PaddingStart = PaddingStart;
  core_.PaddingEnd = PaddingEnd - Spacing;
  core_.IsEndless = IsEndless;
  core_.Ask = [this](int index) { return RowFor(index); };
  core_.Attach(Scroll());
  window_ = Scroll().Viewport->Size();
  if (ItemPrefab) ItemPrefab->SetActive(false);
  Scroll().Moved.Connect(this, [this] {
    core_.Update();
    TellNearest(false);
  });
  Scroll().Dragged.Connect(this, [this](Vec2) { scrolling_.Kill(); });
  Initialized.Emit();
}

void ListAdapter::OnLateFrame() {
  if (!initialized_) return;
  if (std::exchange(window_, Scroll().Viewport->Size()) != Scroll().Viewport->Size()) {
    OnScrollViewSizeChanged();
    core_.Refresh();
  }
  if (SnapsToItems && !scrolling_.IsRunning()) SnapToNearest(core_);
}

SizeWish ListAdapter::Wish(Axis axis) const {
  if (!FitsRows || !initialized_ || axis != ListAxis()) return {};
  return {0, core_.ContentSize()};
}

// The number of rows

void ListAdapter::BeforeChange(bool keepVelocity) {
  if (!keepVelocity) Scroll().StopMovement();
  scrolling_.Kill();
}

void ListAdapter::ResetItems(int count, bool keepEndEdge, bool keepVelocity) {
  BeforeChange(keepVelocity);
  if (core_.Count() == 0 || IsEndless) core_.Reset(count, ItemSize() + Spacing);
  else core_.SetCount(count, keepEndEdge ? ListCore::Keep::End : ListCore::Keep::Start);
  TellNearest(true);
}

void ListAdapter::InsertItems(int index, int count, bool keepEndEdge, bool keepVelocity) {
  if (core_.Count() == 0) return ResetItems(count, keepEndEdge, keepVelocity);
  BeforeChange(keepVelocity);
  core_.Insert(index, count, keepEndEdge ? ListCore::Keep::End : ListCore::Keep::Start);
}

void ListAdapter::RemoveItems(int index, int count, bool keepEndEdge, bool keepVelocity) {
  BeforeChange(keepVelocity);
  core_.Remove(index, count, keepEndEdge ? ListCore::Keep::End : ListCore::Keep::Start);
}

void ListAdapter::Refresh(bool keepEndEdge, bool keepVelocity) { ResetItems(ItemsCount(), keepEndEdge, keepVelocity); }

// Rows

ListCore::Item ListAdapter::RowFor(int index) {
  Object& root = core_.Take("", [&]() -> Object& {
    std::erase_if(holders_, [](const auto& old) { return !old.second->Root; });
    auto holder = CreateViewsHolder(index);
    Object& made = *holder->Root;
    holders_[&made] = std::move(holder);
    return made;
  });
  ItemViewsHolder& holder = HolderOf(root);
  holder.ItemIndex = index;
  measures_ = false;
  UpdateViewsHolder(holder);
  if (const float wanted = CollectItemSize(index); wanted >= 0) SetLength(holder, wanted);
  return {&root, (measures_ ? Measured(holder) : Along(root.UiRect().Size(), ListAxis())) + Spacing};
}

void ListAdapter::SetLength(ItemViewsHolder& holder, float size) const {
  RectTransform& rect = holder.Root->UiRect();
  rect.SetSize(With(rect.Size(), ListAxis(), size));
}

float ListAdapter::Measured(ItemViewsHolder& holder) const {
  holder.MarkForRebuild();
  Layout::Rebuild(*holder.Root);
  holder.UnmarkForRebuild();
  return Along(holder.Root->UiRect().Size(), ListAxis());
}

void ListAdapter::MeasureItem(ItemViewsHolder& holder) { core_.Resize(holder.ItemIndex, Measured(holder) + Spacing); }

void ListAdapter::ResizeItem(int index, float size, bool keepEndEdge) {
  if (ItemViewsHolder* holder = VisibleItem(index)) SetLength(*holder, size);
  core_.Resize(index, size + Spacing, keepEndEdge ? ListCore::Keep::End : ListCore::Keep::Start);
}

float ListAdapter::ItemSize() const {
  if (DefaultItemSize > 0 || !ItemPrefab) return DefaultItemSize;
  return Along(ItemPrefab->UiRect().Size(), ListAxis());
}

std::vector<ItemViewsHolder*> ListAdapter::VisibleItems() const {
  std::vector<ItemViewsHolder*> items;
  for (const auto* row : core_.Shown()) items.push_back(&HolderOf(*row->item.object));
  return items;
}

int ListAdapter::NearestItem() const { return NearestRow(core_); }

void ListAdapter::TellNearest(bool always) {
  const int nearest = NearestItem();
  if ((std::exchange(nearest_, nearest) != nearest || always) && nearest >= 0) NearestChanged.Emit(nearest);
}

ItemViewsHolder* ListAdapter::VisibleItem(int index) const {
  const auto* row = core_.Find(index);
  return row ? &HolderOf(*row->item.object) : nullptr;
}

// Movement

void ListAdapter::ScrollTo(int index, float windowPart, float itemPart) {
  if (index < 0 || index >= core_.Count()) return;
  BeforeChange(false);
  for (int pass = 0; pass < 2; ++pass) core_.MoveTo(core_.OffsetFor(index, windowPart, itemPart));  // by then its size is known
}

void ListAdapter::SmoothScrollTo(int index, float seconds, float windowPart, float itemPart) {
  if (index < 0 || index >= core_.Count()) return;
  BeforeChange(false);
  const float from = core_.Offset();
  scrolling_ = Tween::Run(this, seconds, [this, from, index, windowPart, itemPart](float part) {
    core_.MoveTo(Lerp(from, core_.OffsetFor(index, windowPart, itemPart), part));
  });
}

void ListAdapter::Furnish() { Owner().GetOrAdd<ScrollView>().Furnish(); }
