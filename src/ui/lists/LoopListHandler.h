#pragma once
#include "engine/scene/Graveyard.h"
#include "engine/ui/lists/LoopListView.h"
#include "ui/lists/FetchAhead.h"
#include "ui/lists/UICollectionView.h"

// The entries that a list shows.
template <class TViewModel>
class ShownEntries {
 public:
  int Count() const { return list_ ? int(list_->size()) : 0; }
  TViewModel* At(int index) const { return index >= 0 && index < Count() ? (*list_)[std::size_t(index)].get() : nullptr; }

  void Reset(ElementList<TViewModel> list) {
    Graveyard::Take(std::exchange(list_, std::move(list)));  // a tap on one of its entries may have led here
    known_ = Count();
  }
  bool Extend(ElementList<TViewModel> longer) {  // the whole list. Whether it has grown
    list_ = std::move(longer);
    return std::exchange(known_, Count()) != Count();
  }

 private:
  ElementList<TViewModel> list_;
  int known_ = 0;  // entries before the next fetch, whose answer may be this very list with more in it
};

// What feeds a looping list from entries. It belongs to the screen's view.
class LoopListHandler : public Mortal {
 public:
  void RefreshAllShownItem() { _ListView->RefreshShown(); }

 protected:
  // The list's template of that name; made from the element's own when the screen's layout brings none.
  template <class TView>
  static LoopListView::ItemTemplate& TemplateOf(LoopListView& listView, const std::string& name) {
    if (!listView.FindTemplate(name)) listView.AddTemplate(NameOfType<TView>(), name);
    return *listView.FindTemplate(name);
  }

  // Whether the player has come so near to the last of so many rows that more should be there.
  bool IsNearEnd(int rows) const;

  Ref<LoopListView> _ListView;
  FetchAhead fetching_;
};
