#include "events/BuyFromEvent.h"

#include "shell/GameManager.h"
#include "shop/IAPService.h"

bool IsCheating() { return GameManager::DebugMode && GameManager::CheatMode; }

void BuyFromEvent(BaseViewModel& screen, const Order& order, std::function<void()> onBought, bool isFree) {
  if (IAPService::IsPurchasing()) return;
  if (isFree) return Delivery::Run(order), onBought();
  screen.ShowLoadingIcon();
  const std::function<void()> uncover = Weakly(&screen, [&screen] { screen.CloseLoadingIcon(); });
  IAPService::Purchase(order, [uncover, onBought = std::move(onBought)] { uncover(), onBought(); }, uncover);
}
