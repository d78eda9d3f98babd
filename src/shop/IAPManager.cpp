#include "shop/IAPManager.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Format.h"
#include "data/AppDataService.h"
#include "data/db/IAP.h"
#include "engine/loop/Engine.h"
#include "platform/Platform.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPObject.h"
#include "shop/IAPService.h"
#include "startup/Entrance.h"

static const At<GameMoment::SceneIsMade> sceneIsMade([] { Engine::Instance().Scene().AddChild("IAPManager").Add<IAPManager>(); });
static const At<GameMoment::GameBegins> gameBegins([] { IAPManager::Instance()->Init(); });

namespace {

constexpr float Pause = 0.1f;  // seconds between two requests to the store
constexpr int MostSilentSeconds = 15;

AppStore& Store() { return *Platform::Instance().AppStore; }

// Until the cloud has what the purchase brought, the store is the only one who remembers it. Another game of this player may
// have gone on meanwhile, whose record counts; offline, the game may end first. Then the store reports it again.
void FinishOnceStored(const std::string& receipt) {
  const std::string player = Player().UserId();
  Service<FirebaseDatabaseService>()->WhenStored(player, [receipt] { Store().Finish(receipt); });
}

}  // namespace

// The start

void IAPManager::Init() {
  std::vector<std::string> skus;
  for (const auto& item : Service<AppDataService>()->GetIAPList())
    if (item->Sku) skus.push_back(*item->Sku);
  Store().Start(skus, {Weakly(this, [this](const Products& products) { OnInitialized(products); }), OnInitializeFailed,
                       Weakly(this, [this](const Product& bought) { ProcessPurchase(bought); }),
                       Weakly(this, [this](const std::string& sku, const std::string& reason) { OnPurchaseFailed(sku, reason); })});
  GameManager::Instance()->AddOnGameTick<&IAPManager::CountSilence>(this);
}

void IAPManager::SetOnInitAction(std::function<void()> action) {
  if (isInitialized_) action();
  else onInitializedAction_ = std::move(action);
}

void IAPManager::OnInitialized(const Products& products) {
  GameManager::Log("IAP Initialized");
  isInitialized_ = true;
  Learn(products);
  if (!requests_.empty()) FetchSoon();
  if (const auto action = std::exchange(onInitializedAction_, nullptr)) action();
}

void IAPManager::OnInitializeFailed(AppStore::StartFailure reason, const std::string& message) {
  LogInfo("Billing failed to initialize!");
  switch (reason) {
    case AppStore::StartFailure::PurchasingUnavailable: LogInfo("Billing disabled!"); break;
    case AppStore::StartFailure::NoProductsAvailable: LogInfo("No products available for purchase!"); break;
    case AppStore::StartFailure::AppNotKnown: LogError("Is your App correctly uploaded on the relevant publisher console?"); break;
  }
  LogError("message:" + message);
}

// Products

IAPManager::Products IAPManager::Known(const std::vector<std::string>& skus) const {
  Products known;
  std::ranges::copy_if(products_, std::back_inserter(known),
                       [&](const Product& product) { return Contains(skus, product.Sku); });
  return known;
}

void IAPManager::Learn(const Products& products) {
  for (const Product& product : products)
    if (Known({product.Sku}).empty()) products_.push_back(product);
}

std::string IAPManager::PriceOf(const std::string& sku, const std::string& ours) {
  const auto store = Instance();
  const Products known = store ? store->Known({sku}) : Products();
  return known.empty() ? ours : known.front().PriceText;
}
std::string IAPManager::PriceOf(const std::string& sku) { return PriceOf(sku, "$" + WithDecimals(IAPObject::PriceIn(sku), 2)); }

void IAPManager::FetchAdditionProduct(const std::string& sku, std::function<void(const std::optional<Product>&)> callBack) {
  if (sku.empty()) return;
  FetchAdditionProduct(std::vector{sku}, [callBack = std::move(callBack)](const Products& products) {
    if (callBack) callBack(products.empty() ? std::nullopt : std::optional(products.front()));
  });
}

void IAPManager::FetchAdditionProduct(const std::vector<std::string>& skus, std::function<void(const Products&)> callBack) {
  const bool isKnown = std::ranges::all_of(skus, [&](const auto& sku) { return sku.empty() || !Known({sku}).empty(); });
  if (isInitialized_ && isKnown) return callBack ? callBack(Known(skus)) : void();
  requests_.push_back({skus, std::move(callBack)});
  if (isInitialized_ && !isFetching_) FetchSoon();
}

void IAPManager::FetchSoon() {
  isFetching_ = true;
  GameManager::Instance()->Delay(Pause, Weakly(this, [this] { FetchNextSku(); }));
}

void IAPManager::FetchNextSku() {
  if (requests_.empty()) return void(isFetching_ = false);
  std::vector<std::string> missing;
  std::ranges::copy_if(requests_.front().skus, std::back_inserter(missing),
                       [&](const auto& sku) { return !sku.empty() && Known({sku}).empty(); });
  Store().Fetch(missing, Weakly(this, [this](const Products& products) {
    Learn(products);
    const Request request = requests_.front();
    OnProductsFetched();
    if (request.callBack) request.callBack(Known(request.skus));
  }), Weakly(this, [this](const std::string& reason) {
    GameManager::LogWarning("addition product init fail, reason:" + reason);
    OnProductsFetched();
  }));
}

void IAPManager::OnProductsFetched() {
  requests_.pop_front();
  FetchSoon();
}

// Purchases

std::optional<std::string> IAPManager::WhyNoPurchase() const {
  if (!isInitialized_) return "PurchasingUnavailable";
  if (waiting_) return "ExistingPurchasePending";
  return std::nullopt;
}

void IAPManager::Purchase(const std::string& sku, Succeeded onSucceed, Failed onFailed) {
  if (const auto reason = WhyNoPurchase()) return onFailed(*reason);
  waiting_ = {sku, std::move(onSucceed), std::move(onFailed)};
  Store().Buy(sku);
}

// The delivery comes first, whether or not somebody waits for it.
void IAPManager::ProcessPurchase(const Product& bought) {
  const bool isReceived = IAPService::Receive(bought);
  if (isReceived) FinishOnceStored(bought.Receipt);
  if (!waiting_ || waiting_->sku != bought.Sku) return;
  const Waiting waiting = *std::exchange(waiting_, std::nullopt);
  isReceived ? waiting.onSucceed(bought) : waiting.onFailed(NotDelivered);
}

void IAPManager::OnPurchaseFailed(const std::string& sku, const std::string& reason) {
  GameManager::Log("OnPurchaseFailed: " + reason);
  if (!waiting_ || waiting_->sku != sku) return;
  std::exchange(waiting_, std::nullopt)->onFailed(reason);
}

void IAPManager::CountSilence() {
  if (!waiting_ || Store().IsAsking() || ++waiting_->silentSeconds <= MostSilentSeconds) return;
  std::exchange(waiting_, std::nullopt)->onFailed(NoAnswer);
}

void IAPManager::RestoreTransactions() {
  if (isInitialized_) Store().Restore();
}
