#pragma once
#include <memory>
#include <vector>

#include "engine/ui/lists/ListItem.h"
#include "ui/BaseView.h"

// The state behind one entry of a list. The list's owner keeps it; rows come and go over it.
class UICollectionViewModel : public BaseViewModel {
 public:
  ~UICollectionViewModel() override;

  bool HasPendingSizeChange = true;
  Ref<BaseViewModel> ParentViewModel;  // of the screen that shows the list, if it wants to be reached

  int ItemIndex() const { return itemIndex_; }
  void SetItemIndex(int index) { itemIndex_ = index; }

  template <class T>
  T* GetParentViewModel() const { return ParentViewModel ? &dynamic_cast<T&>(*ParentViewModel) : nullptr; }

 private:
  int itemIndex_ = -1;
};

// The entries of a list, shared by the screen's view model and by what shows them. After a change in place the list is told.
template <class TViewModel>
using ElementList = std::shared_ptr<std::vector<std::shared_ptr<TViewModel>>>;

class LoopListViewItem2 : public UIView<BaseViewModel>, public ListItem {
 public:
  ~LoopListViewItem2() override;
};

// One row or cell of a list. It shows one entry after the other, so its widgets are bound in ShowItem:
//
//   void HintElementView::ShowItem() {
//     Follow<&HintElementViewModel::Title>(Title);
//     OnTap<&HintElementView::CloseBtn>([this] { ViewModel().Close(); });
//   }
template <class TViewModel>
class UICollectionView : public LoopListViewItem2 {
 public:
  using ElementModel = TViewModel;

  int VMIndex = -1;
  TViewModel& ViewModel() const { return dynamic_cast<TViewModel&>(*Ref<BaseViewModel>(ViewModelBase())); }

  virtual void ShowItem() {}  // each time there is another entry; what the one before has bound is gone

  virtual void SetItemData(TViewModel* data, int index) {
    UnregisterBind();
    if (BaseViewModel* before = ViewModelBase(); before && before->View.Get() == this) before->View = nullptr;
    VMIndex = mItemIndex = index;
    SetViewModel(data);
    if (!data) return;
    data->SetItemIndex(index);
    ShowItem();
  }

  using INotifyPropertyBase::Follow;
  template <auto Property, class Shown>
  Binding Follow(Shown shown, std::function<void()> whenShown = {}) {
    return Follow<Property>(ViewModel(), std::move(shown), std::move(whenShown));
  }

  using LoopListViewItem2::Close;
  void Close() override { Close(nullptr, false); }
};
