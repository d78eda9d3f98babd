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
  // A swipe turns one page, however short or quick it was.
  void Turn(float pulled) {
    constexpr float Enough = 0.06f;
    if (this->ItemsCount() == 0) return;
    const float page = this->SizeOf(0) + this->Spacing, now = Along(this->Scroll().Offset(), this->ListAxis());
    if (std::abs(pulled) < Enough * page) return;
    const int next = int(std::lround((now - pulled) / page)) + (pulled > 0 ? 1 : -1);
    ScrollToPage(std::clamp(next, 0, this->ItemsCount() - 1), 0.3f);
  }

  float pulled_ = 0;  // by the finger that is on it
};
