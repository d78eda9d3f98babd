#include "contest/LookPreview.h"

#include <algorithm>

#include "data/AppDataService.h"
#include "shell/ServiceManager.h"
#include "shop/ProductPreviewView.h"
#include "ui/UIViewController.h"

bool LookPreview::CanOpen(const std::vector<int>& productIds) {
  return std::ranges::all_of(productIds, [](int id) { return Service<AppDataService>()->GetProdcutByProdcutId(id) != nullptr; });
}

void LookPreview::Open(int zoomLevel, const std::string& background, const std::vector<int>& productIds, std::function<void()> onClosed) {
  UIViewController::Instance().LoadView<ProductPreviewView>([=](auto&, auto& preview) {
    preview.Init(zoomLevel, background, Service<AppDataService>()->GetProductsByProductId(productIds), true, nullptr);
    preview.OnClosed += onClosed;
  });
}
