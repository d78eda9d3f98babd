#pragma once
#include "ui/lists/ElementListAdapter.h"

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
    if (!this->IsInitialized() || isFetching_ || hasAll_ || !fetchMore_) return;
    const auto visible = this->VisibleItems();
    const int count = this->Data.Count(), below = count - (visible.empty() ? 0 : visible.back()->ItemIndex + 1);
    if (below >= preFetchedItemsCount || (totalCapacity >= 0 && count >= totalCapacity)) return;
    isFetching_ = true;
    fetchMore_(Weakly(this, [this](const Items& models) {
      hasAll_ = models.empty();  // then the feed has ended, for as long as it is shown
      InsertItems(models);
      isFetching_ = false;
    }));
  }

 private:
  Fetch fetchMore_;
  bool isFetching_ = false, hasAll_ = false;
};
