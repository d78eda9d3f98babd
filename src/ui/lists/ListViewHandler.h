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
    Keep(std::move(viewModelList));
    listView.Init(Count(), [this](LoopListView&, int index) { return OnGetItemByIndex(index); });
    listView.SnapNearestChanged.Connect(this, [this](Ref<ListItem>) { OnSnapNearestChanged(); });
    listView.OnDraging = Weakly(this, [this] { OnDraging(); });
  }
  bool IsInited() const { return bool(_ListView); }

  void SetNewItemList(List list, bool reposition) {
    Keep(std::move(list));
    OnListChanged(reposition);
  }
  void OnListChanged(bool resetPos) { _ListView->SetItemCount(Count(), resetPos); }  // in place

  void JumpTo(int index) { _ListView->MoveTo(index); }
  void RegisterOnSnapChanged(std::function<void(int index)> callback) { onSnapChanged_ = std::move(callback); }
  static void SetElementWidth(LoopListView& listView, std::string_view templateName, float width) {
    if (auto* pattern = listView.FindTemplate(templateName)) pattern->Object->UiRect().SizeDelta.x = width;
  }

 private:
  int Count() const { return list_ ? int(list_->size()) : 0; }
  void Keep(List list) {
    list_ = std::move(list);
    hasAll_ = false;
    lastCount_ = Count();
  }

  Ref<ListItem> OnGetItemByIndex(int index) {
    if (index < 0 || index >= Count() || !(*list_)[std::size_t(index)]) return {};
    const Ref<ListItem> item = _ListView->Take(templateName_);
    dynamic_cast<TView&>(*item).SetItemData((*list_)[std::size_t(index)].get(), index);
    return item;
  }

  void OnSnapNearestChanged() {
    const int index = _ListView->SnapNearestIndex();
    if (onSnapChanged_ && index >= 0 && index < Count()) onSnapChanged_(index);
  }

  void OnDraging() {
    if (!fetchMore_ || hasAll_ || isFetching_ || !IsNearEnd(Count())) return;
    isFetching_ = true;
    fetchMore_(Weakly(this, [this](List list) { OnFetched(std::move(list)); }));
  }
  void OnFetched(List list) {
    list_ = std::move(list);
    hasAll_ = std::exchange(lastCount_, Count()) == Count();
    OnListChanged(false);
    isFetching_ = false;
  }

  std::string templateName_;
  List list_;
  FetchMoreData fetchMore_;
  std::function<void(int)> onSnapChanged_;
  bool hasAll_ = false, isFetching_ = false;
  int lastCount_ = 0;
};
