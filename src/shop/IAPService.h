#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "platform/AppStore.h"
#include "shell/ServiceManager.h"
#include "shop/Order.h"

class UserDataService;

// Sells something for real money. What it brings is said once, beside the service whose it is; the screen only asks for it:
//
//   static const Delivery delivery("GrowthFund", [](const Order& order) { Service<GrowthFund>()->UnlockTier(order.Tier); });
//
//   void GrowthFundViewModel::Buy(const Tier& tier) {
//     if (IAPService::IsPurchasing()) return;  // the button rests
//     ShowLoadingIcon();
//     IAPService::Purchase({"GrowthFund", *tier.IAPObject(), tier.Name(), tier.Level},
//                          Weakly(this, [this] { CloseLoadingIcon(), ShowThanks(); }), Weakly(this, [this] { CloseLoadingIcon(); }));
//   }
//
// The two actions may be gone by the time the store answers; the delivery never is: it also runs at the next start, when the game
// ended while the player paid. All that it changes in the player's record (PayOut, AddToOwnedItem, ...) is stored together with
// the purchase, or nothing is, so it must change it before it returns. One that can't deliver throws before it changes anything:
// the store then keeps the purchase and reports it again.
class Delivery {
 public:
  using Deliver = std::function<void(const Order& order)>;
  // What a sku sells by the tables, for a purchase of which no order is left.
  using Find = std::function<std::optional<Order>(const std::string& sku)>;
  explicit Delivery(const std::string& seller, Deliver deliver, Find find = {}) { All()[seller] = {std::move(deliver), std::move(find)}; }

  // The Find of a service, which isn't there before the player is known.
  template <class Seller>
  static std::optional<Order> Ask(const std::string& sku) {
    const auto seller = Service<Seller>().Get();
    return seller ? seller->WhatIsSoldAs(sku) : std::nullopt;
  }

  static void Run(const Order& order);  // without any payment
  static std::optional<Order> WhatIsSoldAs(const std::string& sku);

 private:
  struct Seller {
    Deliver deliver;
    Find find;
  };
  static std::map<std::string, Seller>& All();
};

class IAPService {
 public:
  using Action = std::function<void()>;

  // One at a time. Exactly one of the actions runs, once. The player is told of a failure that he didn't want.
  static void Purchase(const Order& order, Action successAction = {}, Action failAction = {});
  static bool IsPurchasing();

  // What the store reports as paid, whoever waits for it. False when it must keep it and report it again.
  static bool Receive(const AppStore::Product& bought);
};
