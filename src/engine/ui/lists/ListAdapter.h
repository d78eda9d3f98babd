#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/loop/Tween.h"
#include "engine/ui/SizeSource.h"
#include "engine/ui/lists/ItemViewsHolder.h"
#include "engine/ui/lists/ListCore.h"

// A list that belongs to a scroll view and shows one kind of row. It is ready from its start step on. What comes and goes
// keeps the beginning of the content where it is, unless the end is to stay; the movement stops unless it is to go on.
class ListAdapter : public Component, public SizeSource {
 public:
  using IsWidget = void;
  Ref<Object> ItemPrefab;          // is switched off and copied for each row
  float DefaultItemSize = 0;       // of rows that were never seen; 0: the template's
  float Spacing = 0, PaddingStart = 0, PaddingEnd = 0;
  bool IsEndless = false;          // after the last row comes the first
  bool SnapsToItems = false;       // comes to rest with a row in the middle
  bool FitsRows = false;           // asks the group it lies in for room for all of its rows
  Ref<RectTransform> Scrollbar;
  struct Fields : FieldList<&ListAdapter::ItemPrefab, &ListAdapter::DefaultItemSize, &ListAdapter::Spacing,
                            &ListAdapter::PaddingStart, &ListAdapter::PaddingEnd, &ListAdapter::IsEndless,
                            &ListAdapter::SnapsToItems, &ListAdapter::FitsRows, &ListAdapter::Scrollbar> {};

  bool IsInitialized() const { return initialized_; }
  Signal<> Initialized;  // once

  virtual int ItemsCount() const { return core_.Count(); }
  virtual void ResetItems(int count, bool keepEndEdge = false, bool keepVelocity = false);
  virtual void InsertItems(int index, int count, bool keepEndEdge = false, bool keepVelocity = false);
  virtual void RemoveItems(int index, int count, bool keepEndEdge = false, bool keepVelocity = false);
  virtual void Refresh(bool keepEndEdge = false, bool keepVelocity = false);
  void ClearVisibleItems() { core_.Clear(); }

  // Brings a point of a row to a point of the window, both in fractions from their start.
  virtual void ScrollTo(int index, float windowPart = 0, float itemPart = 0);
  virtual void SmoothScrollTo(int index, float seconds, float windowPart = 0.5f, float itemPart = 0.5f);

  virtual bool IsItemVisible(int index) const { return core_.Find(index) != nullptr; }
  std::vector<ItemViewsHolder*> VisibleItems() const;
  int NearestItem() const;                        // to the middle of the window, -1 for none
  Signal<int> NearestChanged;                     // also after each reset: the page that a carousel shows
  ItemViewsHolder* VisibleItem(int index) const;  // none when it isn't in view
  void ResizeItem(int index, float size, bool keepEndEdge = false);
  void MeasureItem(ItemViewsHolder& holder);      // after its content has changed
  float SizeOf(int index) const { return core_.SizeOf(index) - Spacing; }
  float ItemSize() const;                         // of rows that were never seen

  ScrollView& Scroll() const;
  Axis ListAxis() const { return initialized_ ? core_.ListAxis() : Scroll().MainAxis(); }

  SizeWish Wish(Axis axis) const override;
  void OnStart() override;
  void OnLateFrame() override;
  void Furnish();

 protected:
  virtual std::unique_ptr<ItemViewsHolder> CreateViewsHolder(int itemIndex) = 0;
  virtual void UpdateViewsHolder(ItemViewsHolder& holder) = 0;
  // Asked for in UpdateViewsHolder: the row takes the size of its content.
  void ScheduleTwinPass() { measures_ = true; }
  // The size of a row that has just been filled; below zero: as it is.
  virtual float CollectItemSize(int /*itemIndex*/) { return -1; }
  virtual void OnScrollViewSizeChanged() {}
  Object& ContentObject() const { return Scroll().Content->Owner(); }

  ListCore core_;

 private:
  ListCore::Item RowFor(int index);
  ItemViewsHolder& HolderOf(const Object& root) const { return *holders_.at(&root); }
  float Measured(ItemViewsHolder& holder) const;
  void SetLength(ItemViewsHolder& holder, float size) const;
  void BeforeChange(bool keepVelocity);
  void TellNearest(bool always);

  std::unordered_map<const Object*, std::unique_ptr<ItemViewsHolder>> holders_;
  bool initialized_ = false, measures_ = false;
  int nearest_ = -1;
  Vec2 window_;
  Tween scrolling_;
};
