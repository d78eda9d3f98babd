#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/collections/CollectionsService.h"
#include "ui/lists/ElementRows.h"

namespace Pellida::CollectionsEvent {

class VoucherViewModel : public UICollectionViewModel {
 public:
  VoucherViewModel(int count, int price) : Count(count), Price(price) {}
  const int Count, Price;
  bool IsEnabled = true;  // once it is not, it stays so until the shop is opened again
};

class VoucherElementView : public UICollectionView<VoucherViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Count;
  Ref<Button> button;
  struct Fields : ViewFields<&VoucherElementView::Icon, &VoucherElementView::Count, &VoucherElementView::button> {};

  void ShowItem() override;
};

class VoucherList : public ElementRows<VoucherElementView> {};

class CollectionsBuyVouchersViewModel : public BaseViewModel {
 public:
  std::shared_ptr<Collection> CollectionData;  // whose cards are sold
  const VoucherList::Items& Offers() const { return offers_; }
  bool HasOffers() const;

  void OnViewShowed() override;
  void OnPressItem(int index);
  void OnPressCloseButton();

 private:
  void SetupCardItems();

  VoucherList::Items offers_;
};

// Sells cards of one collection for gems, no more than it needs.
class CollectionsBuyVouchersView : public UIView<CollectionsBuyVouchersViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<Button> ExitButton;
  Ref<::Text> Title;
  Ref<Object> noVoucherLayer;
  Ref<VoucherList> buyLayer;
  struct Fields : ViewFields<&CollectionsBuyVouchersView::ExitButton, &CollectionsBuyVouchersView::Title,
                             &CollectionsBuyVouchersView::noVoucherLayer, &CollectionsBuyVouchersView::buyLayer> {};

  void FinishInit() override;
};

}  // namespace Pellida::CollectionsEvent
