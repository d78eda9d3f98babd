#pragma once
#include "engine/scene/Graveyard.h"
#include "engine/scene/Object.h"
#include "ui/lists/UICollectionView.h"

// A short list: a copy of the template for every entry, and nothing is used again.
class SimpleListView : public Component {
 public:
  Ref<Object> Template, Content;
  struct Fields : FieldList<&SimpleListView::Template, &SimpleListView::Content> {};

  void ResetListView();
};

template <class TView, class TViewModel = typename TView::ElementModel>
class SimpleListViewHandler {
 public:
  void InitListView(SimpleListView& listView, const ElementList<TViewModel>& list) {
    listView_ = &listView;
    SetNewItemList(list);
  }
  void SetNewItemList(ElementList<TViewModel> list) {
    Graveyard::Take(std::exchange(list_, std::move(list)));  // a tap on one of its entries may have led here
    listView_->ResetListView();
    for (int i = 0; list_ && i < int(list_->size()); ++i) {
      Object& row = listView_->Template->CopyTo(*listView_->Content);
      row.SetActive(true);
      row.Get<TView>()->SetItemData((*list_)[std::size_t(i)].get(), i);
    }
  }

 private:
  Ref<SimpleListView> listView_;
  ElementList<TViewModel> list_;
};
