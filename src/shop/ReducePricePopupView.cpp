#include "shop/ReducePricePopupView.h"

#include "base/Needed.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "engine/ui/LayoutType.h"
#include "shell/ServiceManager.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<ReducePricePopupView> registered;
static const Sample<ReducePricePopupView> sample([](auto& popup) {
  popup.ViewModel().Init(Service<AppDataService>()->GetProducts(0, 1, {}).front());
});

namespace {
constexpr float SecondsToClose = 3;
}

void ReducePricePopupView::FinishInit() {
  const auto& product = Needed(ViewModel().Product);
  CurrencyDisplayView->SetProduct(product, true);
  CustomBinding<Image>::OnValueChanged(*ProductIcon, product.Thumbnail(), {});
  After(this, SecondsToClose, [this] { UIViewController::Instance().CloseView(&ViewModel()); });
}
