#include "rewards/BuyProductCompletePopupView.h"

#include "base/Needed.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Product.h"
#include "engine/ui/LayoutType.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<BuyProductCompletePopupView> registered;
static const Sample<BuyProductCompletePopupView> sample([](auto& popup) {
  popup.ViewModel().Init(Service<AppDataService>()->GetProducts(0, 1, {}).front(), false);
});

void BuyProductCompletePopupViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Product> product, bool playSound) {
  if (playSound) SoundManager::Instance()->Play(SoundTag::Item);
  Product = std::move(product);
}

void BuyProductCompletePopupView::FinishInit() {
  OnTap<&BuyProductCompletePopupView::CloseBtn>([this] { Leave(); });
  const auto& product = Needed(ViewModel().Product);
  CustomBinding<Image>::OnValueChanged(*ProductIcon, product.Thumbnail(), {});
  Message->SetText(GlobalNamingText()->CollectItemTitle());
  ProductName->SetText(product.LocaleName());
  After(this, BuyProductCompletePopupViewModel::SecondsToClose, [this] { Leave(); });
}

// A second time does nothing.
void BuyProductCompletePopupView::Leave() { UIViewController::Instance().CloseView(ViewModelBase(), true); }
