#pragma once
#include <algorithm>
#include <cmath>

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
    this->Scroll().Dragged.Connect(this, [this](Vec2 by) { pulled_ += Along(by, this->ListAxis()); });
    this->Scroll().DragEnded.Connect(this, [this](Vec2) { Turn(std::exchange(pulled_, 0.f)); });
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

 private:
  // A swipe turns one page, however short or quick it was. Where several are in view, the finger may have pulled more of them past.
  void Turn(float pulled) {
    constexpr float Enough = 0.06f;
    if (this->ItemsCount() == 0 || std::abs(pulled) < Enough * (this->SizeOf(0) + this->Spacing)) return;
    const float now = this->core_.Offset();
    const int before = PageAt(now - pulled), nearest = PageAt(now);
    ScrollToPage(std::clamp(pulled > 0 ? std::max(before + 1, nearest) : std::min(before - 1, nearest), 0, this->ItemsCount() - 1), 0.3f);
  }

  // That stands in the middle of the window, or as near to it as the list's ends allow.
  int PageAt(float offset) const {
    const auto& list = this->core_;
    const float end = std::max(0.f, list.ContentSize() - list.WindowSize());
    const auto away = [&](int page) { return std::abs(std::clamp(list.OffsetFor(page, 0.5f, 0.5f), 0.f, end) - offset); };
    int nearest = 0;
    for (int page = 1; page < this->ItemsCount(); ++page)
      if (away(page) < away(nearest)) nearest = page;
    return nearest;
  }

  float pulled_ = 0;  // by the finger that is on it
};
