#pragma once
#include <algorithm>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "ui/lists/ElementListAdapter.h"

// Rows that a tap on their ExpandBtn opens to the size of their content, and closes again. The entry's model remembers its
// ExpandedSize and its ExpandedAmount, from 0 to 1.
template <class T>
class ExpandableListAdapter : public ElementListAdapter<T> {
 public:
  static constexpr float Seconds = 0.2f;
  using typename ElementListAdapter<T>::TVM;

  void AddOneItemAtStart(std::shared_ptr<TVM> item) { this->Data.InsertOneAtStart(std::move(item)); }

 protected:
  std::unique_ptr<ItemViewsHolder> CreateViewsHolder(int itemIndex) override {
    auto holder = ElementListAdapter<T>::CreateViewsHolder(itemIndex);
    const Ref<T> view = holder->Root->template Get<T>();
    view->ExpandBtn->Clicked.Connect(this, [this, view] { Toggle(view->VMIndex); });
    return holder;
  }
  void UpdateViewsHolder(ItemViewsHolder& holder) override {
    holder.Root->template Get<T>()->SetItemData(this->Data[holder.ItemIndex].get(), holder.ItemIndex);
  }
  float CollectItemSize(int itemIndex) override { return CurrentSize(*this->Data[itemIndex], itemIndex); }
  void OnScrollViewSizeChanged() override {
    for (const auto& entry : this->Data.List) entry->SetHasPendingExpandedSizeChange(true);
  }
  void OnDisabled() override { moving_.Kill(); }

 private:
  // Its rest is done at once when another row is tapped.
  void Toggle(int index) {
    moving_.Complete();
    const std::shared_ptr<TVM> entry = this->Data[index];
    const float from = entry->ExpandedAmount, to = from == 1 ? 0.f : 1.f;
    moving_ = Tween::Run(this, Seconds, [this, entry, from, to](float part) {
      entry->ExpandedAmount = Lerp(from, to, part);
      const auto at = std::ranges::find(this->Data.List, entry);
      if (at == this->Data.List.end()) return;
      const int place = int(at - this->Data.List.begin());
      this->ResizeItem(place, CurrentSize(*entry, place));
    });
  }

  float CurrentSize(TVM& entry, int index) {
    if (entry.ExpandedAmount == 0) return this->ItemSize();
    if (entry.HasPendingExpandedSizeChange()) {
      entry.ExpandedSize = Measure(entry, index);
      entry.SetHasPendingExpandedSizeChange(false);
    }
    return Lerp(this->ItemSize(), entry.ExpandedSize, std::clamp(entry.ExpandedAmount, 0.f, 1.f));
  }

  // In a row that nobody sees.
  float Measure(TVM& entry, int index) {
    if (!measure_) {
      measure_ = &this->ItemPrefab->CopyTo(this->Owner());
      measure_->template GetOrAdd<ContentSizeFitter>().VerticalFit = FitMode::PreferredSize;
      measure_->template GetOrAdd<CanvasGroup>().Alpha = 0;
    }
    const Ref<BaseView> row = entry.View;
    measure_->SetActive(true);
    measure_->template Get<T>()->SetItemData(&entry, index);
    Layout::Rebuild(*measure_);
    const float size = measure_->UiRect().Height();
    measure_->SetActive(false);
    entry.View = row;
    return size;
  }

  Ref<Object> measure_;
  Tween moving_;
};
