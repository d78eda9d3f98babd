#pragma once
#include "engine/ui/lists/GridAdapter.h"
#include "ui/lists/ElementListAdapter.h"
#include "ui/lists/FetchAhead.h"

// A grid of elements, which fetches the next page before the player has seen the last one.
template <class T>
class ElementGridAdapter : public ElementAdapter<GridAdapter, T> {
 public:
  using typename ElementAdapter<GridAdapter, T>::Items;

  int preFetchedItemsCount = 0;  // so many entries wait below what is in view
  int totalCapacity = -1;        // below zero: no limit
  struct Fields : JoinedFields<GridAdapter::Fields, FieldList<&ElementGridAdapter::preFetchedItemsCount, &ElementGridAdapter::totalCapacity>> {};

  std::function<Items()> FetchMore;  // the entries to append

  void OnFrame() override {
    if (!this->IsInitialized() || !FetchMore) return;
    const auto visible = this->VisibleCells();
    if (!FetchAhead::IsShort(this->Data.Count(), visible.empty() ? -1 : visible.back()->ItemIndex, preFetchedItemsCount, totalCapacity)) return;
    fetching_.Run(this, [this](auto completed) { completed(FetchMore()); }, [this](const Items& more) {
      OnDataRetrieved(more);
      return !more.empty();
    });
  }
  void SetItems(const Items& items) override {
    fetching_.Restart();
    ElementAdapter<GridAdapter, T>::SetItems(items);
  }
  void OnDataRetrieved(const Items& newItems) {
    if (!newItems.empty()) this->Data.InsertItemsAtEnd(newItems);
  }

  // Those in view, for what is to be drawn anew without binding it again.
  std::vector<Ref<T>> VisibleViews() const {
    std::vector<Ref<T>> views;
    for (const CellViewsHolder* cell : this->VisibleCells()) views.push_back(cell->Root->template Get<T>());
    return views;
  }

 protected:
  std::unique_ptr<CellViewsHolder> CreateCellViewsHolder() override { return std::make_unique<CellViewsHolder>(); }
  void UpdateCellViewsHolder(CellViewsHolder& holder) override {
    holder.Root->template Get<T>()->SetItemData(this->Data[holder.ItemIndex].get(), holder.ItemIndex);
  }

 private:
  FetchAhead fetching_;
};
