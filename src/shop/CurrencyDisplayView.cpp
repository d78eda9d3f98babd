#include "shop/CurrencyDisplayView.h"

#include "core/extensions/ImageExtensions.h"
#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "engine/ui/LayoutType.h"
#include "shell/ServiceManager.h"
#include "ui/AtlasManager.h"
#include "ui/Sample.h"

static const Registered<CurrencyDisplayView> registered;
static const Sample<CurrencyDisplayView> sample([](auto& price) {
  price.SetProduct(*Service<AppDataService>()->GetProducts(0, 1, {}).front(), true);
});

void CurrencyDisplayView::SetProduct(const Tovani::KIV::DB::Product& product, bool hasDiscount) {
  ProductNormalCost->SetText(ToText(product.Amount));
  ProductDiscountCost->SetText(ToText(product.DiscountedCost));
  for (const auto& icon : {NormalCostCurrencyIcon, DiscountCostCurrencyIcon})
    ImageExtensions::SetSprite(*icon, *AtlasManager::Instance()->MainUIAtlas, product.CurrencySpriteName());
  MidLine->SetActive(hasDiscount);
  ProductDiscountContainer->SetActive(hasDiscount);
}
