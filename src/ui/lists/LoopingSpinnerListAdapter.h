#pragma once
#include "ui/lists/ElementListAdapter.h"

// A spinner: after the last element comes the first, and it comes to rest with one in the middle.
template <class T>
class LoopingSpinnerListAdapter : public ElementListAdapter<T> {
 public:
  static constexpr int MIN_ITEMS = 4;  // fewer would show their ends

  int startItemNumber = 0, increment = 1;
  struct Fields : JoinedFields<ListAdapter::Fields, FieldList<&LoopingSpinnerListAdapter::startItemNumber, &LoopingSpinnerListAdapter::increment>> {};

  LoopingSpinnerListAdapter() { this->IsEndless = this->SnapsToItems = true; }
  int GetItemValueAtIndex(int index) const { return startItemNumber + index * increment; }
  void ChangeItemsCountWithChecks(int newCount) { this->ResetItems(std::max(newCount, MIN_ITEMS)); }

 protected:
  // Where there are fewer entries than items they come again.
  void UpdateViewsHolder(ItemViewsHolder& holder) override {
    const int entries = this->Data.Count();
    if (entries == 0) return;
    auto& row = static_cast<typename ElementListAdapter<T>::ElementViewHolder&>(holder);
    row.View->SetItemData(this->Data[row.ItemIndex % entries].get(), row.ItemIndex % entries);
  }
};
