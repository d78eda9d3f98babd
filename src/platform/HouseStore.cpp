#include "platform/HouseStore.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/RandomId.h"
#include "base/io/WholeFile.h"
#include "engine/loop/MainThread.h"
#include "platform/OpeningDay.h"

namespace {

constexpr int DaysOfAWeek = 7;

AppStore::Product OnOffer(const HouseStore::Price& price) {
  return {price.Sku, "$" + WithDecimals(price.Dollars, 2), "USD", price.Dollars};
}

}  // namespace

HouseStore::HouseStore(std::filesystem::path prices, std::filesystem::path ledger, int dollarsAWeek)
    : Post([](MainThread::Work answer) { MainThread::Post(std::move(answer)); }), prices_(std::move(prices)), ledger_(std::move(ledger)),
      dollarsAWeek_(dollarsAWeek) {}

HouseStore::Ledger HouseStore::Read() const {
  Ledger ledger;
  if (const auto text = ReadWholeFile(ledger_); text && !JsonText(*text).Root().Read(ledger)) PutAside(ledger_);
  const DateTime now = now_();
  const bool wasClockWrong = ledger.Opened < OpeningDay() || ledger.Opened > now;  // unless it is wrong today
  if (ledger.Opened == DateTime() || (wasClockWrong && now >= OpeningDay())) ledger.Opened = now;
  return ledger;
}

bool HouseStore::Write(const Ledger& ledger) const {
  try {
    WriteWholeFile(ledger_, ToJson(ledger), FileAccess::OwnerOnly);
    return true;
  } catch (const std::exception& error) {
    LogException("Writing the store's ledger", error);
    return false;
  }
}

std::vector<AppStore::Product> HouseStore::Known(const std::vector<std::string>& skus) const {
  std::vector<Price> prices;
  JsonText(ReadWholeFile(prices_).value_or("")).Root().Read(prices);
  std::vector<Product> known;
  for (const Price& price : prices)
    if (Contains(skus, price.Sku)) known.push_back(OnOffer(price));
  return known;
}

void HouseStore::Start(const std::vector<std::string>& skus, Listener listener) {
  listener_ = std::move(listener);
  const auto products = Known(skus);
  if (products.empty()) return Post([this] { listener_.StartFailed(StartFailure::NoProductsAvailable, prices_.string()); });
  Write(Read());  // the first week begins
  Post([this, products] { listener_.Started(products); });
  Restore();
}

void HouseStore::Fetch(const std::vector<std::string>& skus, Fetched fetched, std::function<void(const std::string&)>) {
  Post([fetched, products = Known(skus)] { fetched(products); });
}

HouseStore::Sale HouseStore::SaleOf(const Product& product) const {
  const Ledger ledger = Read();
  const int weeks = 1 + std::max(0, int((now_() - ledger.Opened).TotalDays())) / DaysOfAWeek;
  double purse = weeks * dollarsAWeek_;
  for (const Row& purchase : ledger.Purchases) purse -= purchase.Dollars;
  return {product, std::max(0.0, purse), ledger.Opened.AddDays(weeks * DaysOfAWeek)};
}

void HouseStore::Buy(const std::string& sku) {
  const auto known = Known({sku});
  if (known.empty() || !window_) return Refuse(sku, "ProductUnavailable");
  Post([this, product = known.front()] {
    isAsking_ = true;
    window_(SaleOf(product), [this, product](bool pays) {
      isAsking_ = false;
      pays ? Pay(product) : Refuse(product.Sku, UserCancelled);
    });
  });
}

void HouseStore::Pay(const Product& product) {
  if (!SaleOf(product).CanPay()) return Refuse(product.Sku, "PaymentDeclined");
  Ledger ledger = Read();
  ledger.Purchases.push_back({RandomId(), product.Sku, product.Price, now_(), false, buyer_()});
  if (!Write(ledger)) return Refuse(product.Sku, "Unknown");
  Report(ledger.Purchases.back());
}

void HouseStore::Report(const Row& purchase) {
  Product bought = OnOffer({purchase.Sku, purchase.Dollars});
  bought.Receipt = purchase.Receipt;
  Post([this, bought] { listener_.Bought(bought); });
}

void HouseStore::Refuse(const std::string& sku, const std::string& reason) {
  Post([this, sku, reason] { listener_.BuyFailed(sku, reason); });
}

void HouseStore::Finish(const std::string& receipt) {
  Ledger ledger = Read();
  for (Row& purchase : ledger.Purchases) purchase.IsFinished |= purchase.Receipt == receipt;
  Write(ledger);
}

void HouseStore::Restore() {
  for (const Row& purchase : Read().Purchases)
    if (!purchase.IsFinished && (purchase.Player.empty() || purchase.Player == buyer_())) Report(purchase);
}
