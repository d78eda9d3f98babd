#pragma once
#include "engine/scene/Object.h"
#include "ui/lists/LoopListHandler.h"
#include "ui/lists/TreeListDataHandler.h"

// Where the head of a section stands that stays at a list's top edge while its rows pass below it.
struct StickeyHeadPlace {
  int section = -1;   // none: there is nothing to show
  float pushedUp = 0;  // by the next section's header
};

StickeyHeadPlace FindStickeyHead(const LoopListView& listView, const TreeListDataHandler& tree, float headHeight, bool isShown);

// A header view, anchored to the top of a tree list, that shows the section that is there.
template <class THeaderView, class THeaderViewModel = typename THeaderView::ElementModel>
class StickeyHeadHandler : public Mortal {
 public:
  StickeyHeadHandler(LoopListView& listView, THeaderView& head, std::shared_ptr<TreeListDataHandler> tree)
      : listView_(&listView), head_(&head), tree_(std::move(tree)) {
    listView.Scroll().Moved.Connect(this, [this] { UpdateStickeyHeadPos(); });
    UpdateStickeyHeadPos();
  }

  void SetClickCallBack(std::function<void(THeaderViewModel&)> callback) { head_->OnExpandClicked = std::move(callback); }

  void UpdateStickeyHeadPos() {
    Object& head = head_->Owner();
    const StickeyHeadPlace place = FindStickeyHead(*listView_, *tree_, head.UiRect().Height(), head.ActiveSelf());
    if (head.ActiveSelf() != (place.section >= 0)) head.SetActive(place.section >= 0);
    if (place.section < 0) return;
    if (head_->TreeItemIndex != place.section)
      head_->SetHeaderData(dynamic_cast<THeaderViewModel*>(tree_->GetItemDataByIndex(place.section)), place.section,
                           tree_->IsTreeItemExpand(place.section));
    head.UiRect().AnchoredPosition = {0, place.pushedUp};
  }

 private:
  Ref<LoopListView> listView_;
  Ref<THeaderView> head_;
  std::shared_ptr<TreeListDataHandler> tree_;
};
