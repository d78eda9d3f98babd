#pragma once
#include "engine/ui/lists/LoopListView.h"
#include "ui/lists/UICollectionView.h"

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
};
