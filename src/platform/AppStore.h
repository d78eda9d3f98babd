#pragma once
#include <functional>
#include <string>
#include <vector>

// Where a player pays with real money. Each product can be bought again and again. Answers come on the main thread, never
// inside the call.
class AppStore {
 public:
  struct Product {
    std::string Sku;
    std::string PriceText;  // as the player reads it
    std::string Currency;   // "USD"
    double Price = 0;
    std::string Receipt;    // of this purchase; empty for what is only on offer. Never logged.
  };
  enum class StartFailure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

  struct Listener {
    std::function<void(const std::vector<Product>& products)> Started;
    std::function<void(StartFailure reason, const std::string& message)> StartFailed;
    // Paid. It is reported again after each start until it is finished.
    std::function<void(const Product& bought)> Bought;
    std::function<void(const std::string& sku, const std::string& reason)> BuyFailed;
  };
  static constexpr const char* UserCancelled = "UserCancelled";  // the one reason that is no fault

  virtual ~AppStore() = default;
  virtual void Start(const std::vector<std::string>& skus, Listener listener) = 0;  // the latest listener hears everything
  using Fetched = std::function<void(const std::vector<Product>& products)>;  // what the store doesn't know is missing
  virtual void Fetch(const std::vector<std::string>& skus, Fetched fetched, std::function<void(const std::string& reason)> failed) = 0;
  virtual void Buy(const std::string& sku) = 0;
  virtual bool IsAsking() const = 0;  // the player looks at its window, and may take all evening
  virtual void Finish(const std::string& receipt) = 0;  // the player has the goods, on every machine
  virtual void Restore() = 0;  // reports unfinished purchases once more
};
