#pragma once
#include "engine/ui/lists/ListAdapter.h"

// One cell of a grid.
class CellViewsHolder : public ItemViewsHolder {};

// One row of a grid and its cells.
class CellGroupViewsHolder : public ItemViewsHolder {
 public:
  std::vector<std::unique_ptr<CellViewsHolder>> Cells;
  int ActiveCells = 0;  // the last row may have fewer
};

// A grid whose rows hold as many cells as fit the window. Counts and indexes are those of the cells.
class GridAdapter : public ListAdapter {
 public:
  float CellSpacing = 0;          // between the cells of a row; Spacing is that between the rows
  int CellsPerGroup = 0;          // 0: as many as fit
  float RowMargin = -1;           // 0 or more: cells grow until only this is free at both ends of their row
  Ref<Object> CellGroupTemplate;  // a row of its own look, under which the cells are put; none: a plain one
  struct Fields : JoinedFields<ListAdapter::Fields, FieldList<&GridAdapter::CellSpacing, &GridAdapter::CellsPerGroup,
                                                              &GridAdapter::RowMargin, &GridAdapter::CellGroupTemplate>> {};

  int ItemsCount() const override { return cells_; }
  void ResetItems(int count, bool keepEndEdge = false, bool keepVelocity = false) override;
  void InsertItems(int index, int count, bool keepEndEdge = false, bool keepVelocity = false) override;
  void RemoveItems(int, int count, bool keepEndEdge = false, bool keepVelocity = false) override {
    ResetItems(cells_ - count, keepEndEdge, keepVelocity);
  }
  void ScrollTo(int index, float windowPart = 0, float itemPart = 0) override {
    ListAdapter::ScrollTo(index / CellsInGroup(), windowPart, itemPart);
  }
  void SmoothScrollTo(int index, float seconds, float windowPart = 0.5f, float itemPart = 0.5f) override {
    ListAdapter::SmoothScrollTo(index / CellsInGroup(), seconds, windowPart, itemPart);
  }
  bool IsItemVisible(int index) const override { return ListAdapter::IsItemVisible(index / CellsInGroup()); }

  int CellsInGroup() const;  // in use
  int VisibleCellCount() const { return int(VisibleCells().size()); }
  std::vector<CellViewsHolder*> VisibleCells() const;
  CellViewsHolder* VisibleCell(int position) const;  // among those in view; none out of range

 protected:
  virtual std::unique_ptr<CellViewsHolder> CreateCellViewsHolder() = 0;
  virtual void UpdateCellViewsHolder(CellViewsHolder& holder) = 0;
  virtual std::unique_ptr<CellGroupViewsHolder> CreateCellGroupViewsHolder() { return std::make_unique<CellGroupViewsHolder>(); }
  virtual void UpdateCellGroupViewsHolder(CellGroupViewsHolder&) {}  // its cells are filled
  virtual void ArrangeGroup(Object& row);  // gives a new row the group that lays out its cells

  std::unique_ptr<ItemViewsHolder> CreateViewsHolder(int itemIndex) final;
  void UpdateViewsHolder(ItemViewsHolder& holder) final;
  void OnScrollViewSizeChanged() override;

 private:
  float FreeInRow() const;  // beside the cells, when they are as large as their pattern
  int Groups() const { return (cells_ + inGroup_ - 1) / inGroup_; }
  void AddCell(CellGroupViewsHolder& group);
  int cells_ = 0, inGroup_ = 0;
  std::unique_ptr<Object> plainRow_;
};
