#pragma once
#include "engine/ui/LayoutElement.h"
#include "engine/ui/PackedGridLayoutGroup.h"
#include "ui/lists/ElementGridAdapter.h"

// Chips of different widths, packed into rows. The element's SetItemData takes an action that it runs once it knows the size
// of its content, which its layout group then tells.
template <class T>
class PackedGridAdapter : public ElementGridAdapter<T> {
 public:
  bool biggerChildrenFirst = true;
  struct Fields : JoinedFields<GridAdapter::Fields, FieldList<&PackedGridAdapter::biggerChildrenFirst>> {};

  void Refresh(bool keepEndEdge = false, bool keepVelocity = false) override {
    for (const auto& chip : this->Data.List) chip->hasPendingFlexibleWidthChange = true;
    ElementGridAdapter<T>::Refresh(keepEndEdge, keepVelocity);
  }

 protected:
  static constexpr float Room = 20;  // beside the chip's content

  struct RowHolder : CellGroupViewsHolder {
    void CollectViews() override { Root->GetOrAdd<ContentSizeFitter>().VerticalFit = FitMode::PreferredSize; }
  };
  std::unique_ptr<CellGroupViewsHolder> CreateCellGroupViewsHolder() override { return std::make_unique<RowHolder>(); }

  void ArrangeGroup(Object& row) override {
    auto& group = row.GetOrAdd<PackedGridLayoutGroup>();
    group.ForcedSpacing = this->CellSpacing;
    group.BiggerChildrenFirst = biggerChildrenFirst;
    group.ControlWidth = group.ControlHeight = true;
  }
  void UpdateCellViewsHolder(CellViewsHolder& holder) override {
    const Ref<T> chip = holder.Root->template Get<T>();
    chip->SetItemData(this->Data[holder.ItemIndex].get(), Weakly(this, [this, chip] { if (chip) Fit(*chip); }));
  }
  void UpdateCellGroupViewsHolder(CellGroupViewsHolder&) override { this->ScheduleTwinPass(); }

 private:
  // A row that is in view already may need other lines then.
  void Fit(T& chip) {
    auto& element = chip.Owner().template GetOrAdd<LayoutElement>();
    element.PreferredWidth = chip.layout->PreferredWidth() + Room;
    element.PreferredHeight = chip.layout->PreferredHeight();
    for (ItemViewsHolder* row : this->VisibleItems())
      if (row->Root.Get() == chip.Owner().Parent()) this->MeasureItem(*row);
  }
};
