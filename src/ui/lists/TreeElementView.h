#pragma once
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/lists/TreeListDataHandler.h"

// A row below a header.
template <class TViewModel>
class TreeElementView : public UICollectionView<TViewModel> {
 public:
  int HeaderIndex = 0, ItemIndex = 0;

  virtual void SetChildData(TViewModel* data, int headerIndex, int itemIndex) {
    this->SetItemData(data, itemIndex);
    data->mTreeItemIndex = HeaderIndex = headerIndex;
    data->mChildItemIndex = ItemIndex = itemIndex;
  }
};

// The row of a section's title. A tap on its toggle folds the section or opens it.
template <class TViewModel>
class TreeHeaderElementView : public UICollectionView<TViewModel> {
 public:
  Ref<Toggle> ExpandToggle;  // if any
  Ref<::Text> Title;
  Ref<Object> mArrow;        // if any
  struct Fields : ViewFields<&TreeHeaderElementView::ExpandToggle, &TreeHeaderElementView::Title, &TreeHeaderElementView::mArrow> {};

  std::function<void(TViewModel&)> OnExpandClicked;
  int TreeItemIndex = -1;  // the section that it shows

  void FinishInit() override {
    if (!ExpandToggle) return;
    ExpandToggle->Changed.Connect(this, [this](bool) {
      TViewModel& header = this->ViewModel();
      if (header.OnHeaderClicked) header.OnHeaderClicked(header);
      if (OnExpandClicked) OnExpandClicked(header);
    });
  }

  virtual void SetHeaderData(TViewModel* data, int treeIndex, bool expanded) {
    this->SetItemData(data, treeIndex);
    data->mTreeItemIndex = TreeItemIndex = treeIndex;
    Title->SetText(data->DisplayName);
    SetExpand(expanded);
  }
  void SetExpand(bool expanded) {
    if (mArrow) mArrow->SetLocalAngles({0, 0, expanded ? 90.f : 180.f});
  }
};
