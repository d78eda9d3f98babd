#pragma once
#include <functional>

#include "shop/Order.h"
#include "ui/BaseViewModel.h"

// Developers who cheat get from the events for nothing what others pay or watch a film for.
bool IsCheating();

// Sells what stands on an event's screen, which the loading overlay covers meanwhile. The action runs once it has been delivered.
void BuyFromEvent(BaseViewModel& screen, const Order& order, std::function<void()> onBought, bool isFree = IsCheating());
