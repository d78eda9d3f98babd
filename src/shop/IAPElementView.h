#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "shop/IAPObject.h"
#include "ui/lists/ElementRows.h"

namespace Tovani::KIV::DB { class Convertion; class IAP; }

// Something on a shelf of the treasury: gems for real money, or coins, tickets and cards for gems.
class IAPElementViewModel : public UICollectionViewModel {
 public:
  explicit IAPElementViewModel(std::shared_ptr<Tovani::KIV::DB::IAP> item) : IAP(std::move(item)) {}
  explicit IAPElementViewModel(std::shared_ptr<Tovani::KIV::DB::Convertion> exchange) : Convertion(std::move(exchange)) {}

  const std::shared_ptr<Tovani::KIV::DB::IAP> IAP;                // one of the two
  const std::shared_ptr<Tovani::KIV::DB::Convertion> Convertion;

  std::string Name() const;        // "550 Gems"
  std::string ImagePath() const;
  std::string Hightlight() const;  // "Popular", or nothing
  std::string Description() const; // "+10% extra"
  std::string Price() const;
  bool IsLargest() const;          // the heap that costs most

  void OnBtnClicked();

 private:
  void Exchange() const;
  void Buy();
};

class IAPElementView : public UICollectionView<IAPElementViewModel> {
 public:
  Ref<::Text> Name, Description, HightlightText;
  Ref<RawImage> RawIcon;  // a heap
  Ref<Image> Icon, BtnIcon;
  Ref<Object> HightlightContainer;
  Ref<Button> Btn;
  struct Fields : ViewFields<&IAPElementView::Name, &IAPElementView::Description, &IAPElementView::HightlightText, &IAPElementView::RawIcon,
                             &IAPElementView::Icon, &IAPElementView::BtnIcon, &IAPElementView::HightlightContainer,
                             &IAPElementView::Btn> {};

  void ShowItem() override;
};

class IAPElementListAdapter : public ElementRows<IAPElementView> {};
