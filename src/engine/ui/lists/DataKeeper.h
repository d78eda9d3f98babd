#pragma once
#include <algorithm>
#include <span>
#include <vector>

#include "engine/scene/Graveyard.h"
#include "engine/ui/lists/ListAdapter.h"

// The entries of an adapter's list: its own copies. The adapter hears of every change. Those that go stay until the frame ends, for a
// tap on an entry may be what changes the list.
template <class T>
class DataKeeper {
 public:
  explicit DataKeeper(ListAdapter& adapter, bool keepVelocity = false) : adapter_(&adapter), keepVelocity_(keepVelocity) {}

  int Count() const { return int(List.size()); }
  const T& operator[](int index) const { return List.at(std::size_t(index)); }

  void ResetItems(std::vector<T> items, bool keepEndEdge = false) {
    Graveyard::Take(std::exchange(List, std::move(items)));
    adapter_->ResetItems(Count(), keepEndEdge, keepVelocity_);
  }
  void InsertItems(int index, const std::vector<T>& items, bool keepEndEdge = false) {
    index = std::clamp(index, 0, Count());
    List.insert(List.begin() + index, items.begin(), items.end());
    adapter_->InsertItems(index, int(items.size()), keepEndEdge, keepVelocity_);
  }
  void InsertItemsAtEnd(const std::vector<T>& items, bool keepEndEdge = false) { InsertItems(Count(), items, keepEndEdge); }
  void InsertOneAtStart(T item, bool keepEndEdge = false) { InsertItems(0, {std::move(item)}, keepEndEdge); }
  void InsertOneAtEnd(T item, bool keepEndEdge = false) { InsertItems(Count(), {std::move(item)}, keepEndEdge); }
  void RemoveItems(int index, int count, bool keepEndEdge = false) {
    index = std::clamp(index, 0, Count());
    count = std::clamp(count, 0, Count() - index);
    const auto first = List.begin() + index, last = first + count;
    Graveyard::Take(std::vector<T>(first, last));
    List.erase(first, last);
    adapter_->RemoveItems(index, count, keepEndEdge, keepVelocity_);
  }
  // After a change of List itself.
  void NotifyListChangedExternally(bool keepEndEdge = false) { adapter_->ResetItems(Count(), keepEndEdge, keepVelocity_); }

  std::vector<T> List;

 private:
  ListAdapter* adapter_;  // owns this keeper
  bool keepVelocity_;
};
