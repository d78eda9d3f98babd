#pragma once
#include "ui/lists/ElementListAdapter.h"
#include "ui/lists/FetchAhead.h"

// A feed that grows at its end while the player reads, from answers that take their time.
template <class T>
class FeedListAdapter : public ElementListAdapter<T> {
 public:
  using typename ElementListAdapter<T>::Items;
  using Fetch = std::function<void(std::function<void(const Items&)> completed)>;

  int preFetchedItemsCount = 0;  // so many entries wait below what is in view
  int totalCapacity = -1;        // below zero: no limit
  bool freezeContentEndEdgeOnCountChange = false;
  struct Fields : JoinedFields<ListAdapter::Fields, FieldList<&FeedListAdapter::preFetchedItemsCount, &FeedListAdapter::totalCapacity,
                                                              &FeedListAdapter::freezeContentEndEdgeOnCountChange>> {};

  void InitAdapter(std::function<void()> initAction, Fetch fetchAction) {
    fetchMore_ = std::move(fetchAction);
    if (this->IsInitialized()) initAction();
    else this->Initialized.Connect(this, std::move(initAction));
  }
  void InsertItems(const Items& models) {
    if (!models.empty()) this->Data.InsertItemsAtEnd(models, freezeContentEndEdgeOnCountChange);
  }
  void UpdateCapacity(int newCapacity) {
    totalCapacity = newCapacity;
    if (newCapacity >= 0 && newCapacity < this->Data.Count())
      this->Data.RemoveItems(newCapacity, this->Data.Count() - newCapacity, freezeContentEndEdgeOnCountChange);
  }

  void OnFrame() override {
    if (!this->IsInitialized() || !fetchMore_) return;
    const auto visible = this->VisibleItems();
    if (!FetchAhead::IsShort(this->Data.Count(), visible.empty() ? -1 : visible.back()->ItemIndex, preFetchedItemsCount, totalCapacity)) return;
    fetching_.Run(this, fetchMore_, [this](const Items& more) {
      InsertItems(more);
      return !more.empty();  // then the feed has ended, for as long as it is shown
    });
  }

 private:
  Fetch fetchMore_;
  FetchAhead fetching_;
};
