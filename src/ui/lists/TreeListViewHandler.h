#pragma once
#include "engine/scene/Graveyard.h"
#include "ui/lists/StickeyHeadHandler.h"
#include "ui/lists/TreeElementView.h"

// Shows sections that fold, as rows of one looping list.
template <class THeaderView, class TView>
class TreeListViewHandler : public LoopListHandler {
 public:
  using THeaderViewModel = typename THeaderView::ElementModel;
  using TViewModel = typename TView::ElementModel;
  using Tree = std::shared_ptr<TreeListDataHandler>;

  void InitListView(LoopListView& listView, Tree tree, std::string headerTemplateName, std::string elementTemplateName) {
    _ListView = &listView;
    tree_ = std::move(tree);
    TemplateOf<THeaderView>(listView, headerName_ = std::move(headerTemplateName));
    TemplateOf<TView>(listView, elementName_ = std::move(elementTemplateName));
    listView.Init(tree_->GetTotalItemAndChildCount(), [this](LoopListView&, int row) { return OnGetItemByIndex(row); });
  }

  void SetTreeListDataHandler(Tree tree, bool resetPos) {
    Graveyard::Take(std::exchange(tree_, std::move(tree)));  // a tap on one of its rows may have led here
    _ListView->SetItemCount(tree_->GetTotalItemAndChildCount(), resetPos);
    if (stickeyHead_) stickeyHead_->UpdateStickeyHeadPos();  // other rows may have come to the top without any movement
  }

  // A header outside the list, laid over its top. It keeps to the tree of this moment.
  void AddStickeyHeadHandler(THeaderView& head) {
    stickeyHead_ = std::make_unique<StickeyHeadHandler<THeaderView>>(*_ListView, head, tree_);
    stickeyHead_->SetClickCallBack([this](THeaderViewModel& header) { OnExpandClicked(header); });
  }

 private:
  void OnExpandClicked(const THeaderViewModel& header) {
    tree_->ToggleItemExpand(header.mTreeItemIndex);
    SetTreeListDataHandler(tree_, false);
  }

  Ref<ListItem> OnGetItemByIndex(int row) {
    const auto* section = tree_->QueryTreeItemByTotalIndex(row);
    if (!section) return {};
    auto& header = dynamic_cast<THeaderViewModel&>(*tree_->GetItemDataByIndex(section->mTreeItemIndex));
    return section->IsChild(row) ? ShowChild(header, *section, section->GetChildIndex(row)) : ShowHeader(header, *section);
  }

  Ref<ListItem> ShowChild(const THeaderViewModel& header, const TreeListDataHandler::TreeItem& section, int index) {
    auto* child = dynamic_cast<TViewModel*>(header.GetChild(index).get());
    if (!child) return {};
    const Ref<ListItem> item = Take(elementName_, section.mTreeItemIndex, index);
    dynamic_cast<TView&>(*item).SetChildData(child, section.mTreeItemIndex, index);
    return item;
  }
  Ref<ListItem> ShowHeader(THeaderViewModel& header, const TreeListDataHandler::TreeItem& section) {
    const Ref<ListItem> item = Take(headerName_, section.mTreeItemIndex, 0);
    auto& view = dynamic_cast<THeaderView&>(*item);
    view.OnExpandClicked = [this](THeaderViewModel& clicked) { OnExpandClicked(clicked); };
    view.SetHeaderData(&header, section.mTreeItemIndex, section.mIsExpand);
    return item;
  }
  Ref<ListItem> Take(const std::string& name, int section, int child) {
    const Ref<ListItem> item = _ListView->Take(name);
    item->mUserIntData1 = section;
    item->mUserIntData2 = child;
    return item;
  }

  Tree tree_;
  std::string headerName_, elementName_;
  std::unique_ptr<StickeyHeadHandler<THeaderView>> stickeyHead_;
};
