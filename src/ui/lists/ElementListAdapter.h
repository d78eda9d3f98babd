#pragma once
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/lists/DataKeeper.h"
#include "ui/lists/UICollectionView.h"

// What the adapters of all screens have in common: entries that are shown once the adapter has started. The pattern:
//   List->InitAdapter([this] { UpdateList(); });                                        // in FinishInit
//   RegisterBind(ViewModel().Bind<&InboxViewModel::Messages>(this, [this] { UpdateList(); }));
//   void InboxView::UpdateList() { if (List->IsInitialized()) List->SetItems(ViewModel().Messages()); }
template <class Adapter, class T>
class ElementAdapter : public Adapter {
 public:
  using TVM = typename T::ElementModel;
  using Items = std::vector<std::shared_ptr<TVM>>;
  struct Fields : Adapter::Fields {};

  DataKeeper<std::shared_ptr<TVM>> Data{*this, true};

  // Now, or once the adapter has started. Only the first call counts.
  void InitAdapter(std::function<void()> initAction) {
    if (std::exchange(initCalled_, true)) return;
    if (this->IsInitialized()) initAction();
    else this->Initialized.Connect(this, std::move(initAction));
  }

  virtual void SetItems(const Items& items) { Data.ResetItems(items); }
  void AddItemsAt(int index, const Items& items) { Data.InsertItems(index, items); }
  void AddOneItemAtEnd(std::shared_ptr<TVM> item) { Data.InsertOneAtEnd(std::move(item)); }
  void RemoveItemsFrom(int index, int count) { Data.RemoveItems(index, count); }

  // For templates: the item is a copy of the element's own template.
  void Furnish() {
    Adapter::Furnish();
    Ref<T> item;
    layout::MakeTarget<T>(&item, this->Owner(), NameOfType<T>());
    item->Owner().SetActive(false);
    this->ItemPrefab = &item->Owner();
  }

 private:
  bool initCalled_ = false;
};

// A list with one element in each row. A row with a size fitter takes the size of its content.
template <class T>
class ElementListAdapter : public ElementAdapter<ListAdapter, T> {
 protected:
  struct ElementViewHolder : ItemViewsHolder {
    Ref<T> View;
    Ref<ContentSizeFitter> CSF;  // if any; works only while the row is measured
    void CollectViews() override {
      View = Root->Get<T>();
      CSF = Root->Get<ContentSizeFitter>();
      UnmarkForRebuild();
    }
    void MarkForRebuild() override { if (CSF) CSF->SetEnabled(true); }
    void UnmarkForRebuild() override { if (CSF) CSF->SetEnabled(false); }
  };

  std::unique_ptr<ItemViewsHolder> CreateViewsHolder(int itemIndex) override {
    auto holder = std::make_unique<ElementViewHolder>();
    holder->Init(*this->ItemPrefab, this->ContentObject(), itemIndex);
    return holder;
  }
  void UpdateViewsHolder(ItemViewsHolder& holder) override {
    auto& row = static_cast<ElementViewHolder&>(holder);
    row.View->SetItemData(this->Data[row.ItemIndex].get(), row.ItemIndex);
    if (row.CSF) this->ScheduleTwinPass();
  }
};
