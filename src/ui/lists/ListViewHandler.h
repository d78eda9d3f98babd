#pragma once
#include "ui/lists/LoopListHandler.h"

// A looping list with one entry in each row, which asks for more when the player nears its end.
template <class TView, class TViewModel = typename TView::ElementModel>
class ListViewHandler : public LoopListHandler {
 public:
  using List = ElementList<TViewModel>;
  using FetchMoreData = std::function<void(std::function<void(List)> completed)>;  // with the whole new list, now or later

  void InitListView(LoopListView& listView, std::string templateName, List viewModelList, FetchMoreData fetchData = nullptr) {
    _ListView = &listView;
    TemplateOf<TView>(listView, templateName_ = std::move(templateName));
    fetchMore_ = std::move(fetchData);
    entries_.Reset(std::move(viewModelList));
    listView.Init(entries_.Count(), [this](LoopListView&, int index) { return OnGetItemByIndex(index); });
    listView.SnapNearestChanged.Connect(this, [this](Ref<ListItem>) { OnSnapNearestChanged(); });
    listView.OnDraging = Weakly(this, [this] { OnDraging(); });
  }
  bool IsInited() const { return bool(_ListView); }

  void SetNewItemList(List list, bool reposition) {
    entries_.Reset(std::move(list));
    fetching_.Restart();
    OnListChanged(reposition);
  }
  void OnListChanged(bool resetPos) { _ListView->SetItemCount(entries_.Count(), resetPos); }  // in place

  void JumpTo(int index) { _ListView->MoveTo(index); }
  void RegisterOnSnapChanged(std::function<void(int index)> callback) { onSnapChanged_ = std::move(callback); }
  static void SetElementWidth(LoopListView& listView, std::string_view templateName, float width) {
    if (auto* pattern = listView.FindTemplate(templateName)) pattern->Object->UiRect().SizeDelta.x = width;
  }

 private:
  Ref<ListItem> OnGetItemByIndex(int index) {
    TViewModel* entry = entries_.At(index);
    if (!entry) return {};
    const Ref<ListItem> item = _ListView->Take(templateName_);
    dynamic_cast<TView&>(*item).SetItemData(entry, index);
    return item;
  }

  void OnSnapNearestChanged() {
    const int index = _ListView->SnapNearestIndex();
    if (onSnapChanged_ && index >= 0 && index < entries_.Count()) onSnapChanged_(index);
  }

  void OnDraging() {
    if (!fetchMore_ || !IsNearEnd(entries_.Count())) return;
    fetching_.Run(this, fetchMore_, [this](const List& list) {
      const bool hasGrown = entries_.Extend(list);
      OnListChanged(false);
      return hasGrown;
    });
  }

  std::string templateName_;
  ShownEntries<TViewModel> entries_;
  FetchMoreData fetchMore_;
  std::function<void(int)> onSnapChanged_;
};
