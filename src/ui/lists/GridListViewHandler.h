#pragma once
#include "engine/ui/Template.h"
#include "shell/GameManager.h"
#include "ui/lists/ElementGroup.h"
#include "ui/lists/LoopListHandler.h"

// A looping list whose rows hold as many equal cells as fit, which asks for more when the player nears its end.
template <class TView, class TViewModel = typename TView::ElementModel>
class GridListViewHandler : public LoopListHandler {
 public:
  using List = ElementList<TViewModel>;
  using FetchMoreData = std::function<List()>;  // the whole new list

  std::function<void(float contentSize)> OnContentSizeChanged;  // after a new list, once it is laid out

  void InitListView(LoopListView& listView, std::string templateName, List viewModelList, FetchMoreData fetchMore = nullptr) {
    _ListView = &listView;
    templateName_ = std::move(templateName);
    fetchMore_ = std::move(fetchMore);
    entries_.Reset(std::move(viewModelList));
    MakeRowTemplate();
    listView.Init(GetMaxRowCount(), [this](LoopListView&, int row) { return OnGetItemByIndex(row); });
    listView.OnDraging = Weakly(this, [this] { OnDraging(); });
    OnViewPortSizeChanged(false);
  }

  void SetNewItemList(List list) {
    entries_.Reset(std::move(list));
    fetching_.Restart();
    OnViewPortSizeChanged(false);
    if (!OnContentSizeChanged) return;
    GameManager::Instance()->DelayFrame(2, Weakly(this, [this] { OnContentSizeChanged(ContentSize()); }));
  }
  void OnListChanged(bool resetPos) { _ListView->SetItemCount(GetMaxRowCount(), resetPos); }
  void OnViewPortSizeChanged(bool resetPos) {
    UpdateItemTemplate();
    OnListChanged(resetPos);
  }

  int GetMaxRowCount() const { return (entries_.Count() + perRow_ - 1) / perRow_; }
  float ContentSize() const { return _ListView->ContentSize(); }
  void JumpTo(int itemIndex) { _ListView->MoveTo(std::max(itemIndex, 0) / perRow_); }

 private:
  // A layout may bring a row with its first cell; else it is made from the cell's template.
  void MakeRowTemplate() const {
    if (_ListView->FindTemplate(templateName_)) return;
    Object& row = *TemplateOf<ElementGroup>(*_ListView, templateName_).Object;
    Object& cell = Templates::Find(NameOfType<TView>())->CopyTo(row);
    row.UiRect().SizeDelta = cell.UiRect().Size();
    row.Get<ElementGroup>()->mItemList = {cell.Get<LoopListViewItem2>()};
  }
  void UpdateItemTemplate() {
    Object& row = *_ListView->FindTemplate(templateName_)->Object;
    const float width = _ListView->ViewportWidth();
    perRow_ = row.Get<ElementGroup>()->Fill(width);
    row.UiRect().SetSize({width, row.UiRect().Height()});
    _ListView->TemplateChanged(templateName_);
  }

  Ref<ListItem> OnGetItemByIndex(int row) {
    const Ref<ListItem> item = _ListView->Take(templateName_);
    const auto& cells = item->mCachedRectTransform->Owner().template Get<ElementGroup>()->mItemList;
    for (int i = 0; i < int(cells.size()); ++i) {
      const int index = row * perRow_ + i;
      TViewModel* entry = entries_.At(index);
      cells[std::size_t(i)]->Owner().SetActive(entry != nullptr);
      if (entry) dynamic_cast<TView&>(*cells[std::size_t(i)]).SetItemData(entry, index);
    }
    return item;
  }

  void OnDraging() {
    if (!fetchMore_ || !IsNearEnd(GetMaxRowCount())) return;
    fetching_.Run(this, [this](auto completed) { completed(fetchMore_()); }, [this](const List& list) {
      const bool hasGrown = entries_.Extend(list);
      OnListChanged(false);
      return hasGrown;
    });
  }

  std::string templateName_;
  ShownEntries<TViewModel> entries_;
  FetchMoreData fetchMore_;
  int perRow_ = 2;
};
