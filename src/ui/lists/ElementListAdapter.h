#pragma once
#include <optional>

#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/lists/DataKeeper.h"
#include "ui/lists/UICollectionView.h"

// What the adapters of all screens have in common. A list shows the entries of its screen's view model, now and later:
//   Follow<&InboxViewModel::Messages>(List);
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

  // Now, or once the adapter has started.
  void ShowItems(Items items) {
    if (this->IsInitialized()) return SetItems(items);
    if (!std::exchange(first_, std::move(items))) this->Initialized.Connect(this, [this] { SetItems(*std::exchange(first_, std::nullopt)); });
  }
  // Other entries than before, from the first one on.
  void ShowAnew(const Items& items) {
    this->Scroll().StopMovement();
    ShowItems({});
    ShowItems(items);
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
  std::optional<Items> first_;  // that wait for the start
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
