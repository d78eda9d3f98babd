#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/AppStore.h"
#include "shell/SceneManager.h"

// The game's only contact with the app store: its products with their prices, and one purchase at a time.
class IAPManager : public SceneManager<IAPManager> {
 public:
  using Product = AppStore::Product;
  using Products = std::vector<Product>;

  void Init();
  bool IsInitialized() const { return isInitialized_; }
  void SetOnInitAction(std::function<void()> action);  // at once, or when the store is ready; the latest one

  // What the store has told so far. More of it comes by request, and the action hears of all that was asked for, late if need be.
  const Products& GetIAPProductList() const { return products_; }
  void FetchAdditionProduct(const std::string& sku, std::function<void(const std::optional<Product>& product)> callBack);
  void FetchAdditionProduct(const std::vector<std::string>& skus, std::function<void(const Products& products)> callBack = {});

  // For a button: the store's text, or the price from our tables while it is silent.
  static std::string PriceOf(const std::string& sku, const std::string& ours);
  static std::string PriceOf(const std::string& sku);  // where the sku itself tells our price

  // Through IAPService, which knows what is sold. Exactly one of the actions runs, once.
  using Succeeded = std::function<void(const Product& bought)>;
  using Failed = std::function<void(const std::string& reason)>;
  void Purchase(const std::string& sku, Succeeded onSucceed, Failed onFailed);
  std::optional<std::string> WhyNoPurchase() const;  // none: it can begin
  bool IsPurchasing() const { return waiting_.has_value(); }
  static constexpr const char* NotDelivered = "NotDelivered";  // paid, and kept by the store until the next start
  static constexpr const char* NoAnswer = "NoAnswer";          // whatever the store still says is delivered when it comes

  void RestoreTransactions();

  void OnCreated() override { BecomeInstance(); }

 private:
  struct Request {
    std::vector<std::string> skus;
    std::function<void(const Products& products)> callBack;
  };
  struct Waiting {
    std::string sku;
    Succeeded onSucceed;
    Failed onFailed;
    int silentSeconds = 0;
  };

  void OnInitialized(const Products& products);
  static void OnInitializeFailed(AppStore::StartFailure reason, const std::string& message);
  void ProcessPurchase(const Product& bought);
  void OnPurchaseFailed(const std::string& sku, const std::string& reason);
  void CountSilence();

  Products Known(const std::vector<std::string>& skus) const;
  void Learn(const Products& products);
  void FetchSoon();
  void FetchNextSku();
  void OnProductsFetched();

  bool isInitialized_ = false, isFetching_ = false;
  std::function<void()> onInitializedAction_;
  Products products_;
  std::deque<Request> requests_;
  std::optional<Waiting> waiting_;
};
