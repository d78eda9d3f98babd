#pragma once
#include "engine/ui/lists/DiscreteScrollbar.h"
#include "ui/lists/ElementListAdapter.h"

// A carousel: one element fills the window, and dots below it tell which.
template <class T>
class PageListAdapter : public ElementListAdapter<T> {
 public:
  using typename ElementListAdapter<T>::Items;

  std::function<void(int page)> OnPageChanged;  // also after new items were set

  PageListAdapter() { this->SnapsToItems = true; }

  void OnStart() override {
    this->NearestChanged.Connect(this, [this](int page) { if (OnPageChanged) OnPageChanged(page); });
    ElementListAdapter<T>::OnStart();
  }
  void SetItems(const Items& items) override {
    ElementListAdapter<T>::SetItems(items);
    if (const auto dots = this->Owner().template GetInChildren<DiscreteScrollbar>()) dots->PageCount = [this] { return this->ItemsCount(); };
  }

  bool IsPage(int page) const { return this->IsItemVisible(page); }
  void ScrollToPage(int page, float seconds = 0.7f) { this->SmoothScrollTo(page, seconds); }
  void Clear() { this->ClearVisibleItems(); }
  void UpdateScrollBarLength(float length) {
    if (this->Scrollbar) this->Scrollbar->SetSize({length, this->Scrollbar->Height()});
  }
};
