#include "shell/StatisticsService.h"

#include "base/Format.h"
#include "platform/Platform.h"
#include "shell/AppsFlyerService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"

namespace {

// The later ones count.
EventParameters Merged(EventParameters all, const EventParameters& more) {
  for (const auto& [key, value] : more) all.Set(key, value);
  return all;
}

EventParameters ToParameters(const StatisticsService::AcquiredItem& item) {
  return {{"Type", item.AcquisitionType},
          {"TransactionContext", item.TransactionContext},
          {"Amount", ToText(item.Amount)},
          {"ItemId", item.ItemId},
          {"Balance", ToText(item.Balance)},
          {"ItemType", item.ItemType}};
}

EventParameters ToParameters(const StatisticsService::Purchase& purchase) {
  return {{"price", ToText(purchase.Price)},
          {"itemId", purchase.ItemId},
          {"itemType", purchase.ItemType},
          {"level", purchase.Level},
          {"transactionId", purchase.TransactionId}};
}

}  // namespace

bool StatisticsService::CanSendStats() const { return InculdeDebug || !GameManager::DebugMode; }

void StatisticsService::Init() {
  if (isInited_) return;
  GameManager::LogWarning(Format("can send stat: {0}", CanSendStats()));
  isInited_ = CanSendStats();
  if (!isInited_) return;
  for (const auto& action : std::exchange(waiting_, {})) action();
}

void StatisticsService::OnServiceReady(std::function<void()> action) {
  if (isInited_) action();
  else waiting_.push_back(std::move(action));
}

void StatisticsService::SetUserParameters(const std::string& userId, std::function<EventParameters()> describePlayer) {
  describePlayer_ = std::move(describePlayer);
  if (CanSendStats() && EnableFireBaseAnalytics) Platform::Instance().Analytics->SetUserId(userId);
}

EventParameters StatisticsService::WithPlayer(const EventParameters& parameters) const {
  return Merged(describePlayer_ ? describePlayer_() : EventParameters(), parameters);
}

void StatisticsService::Send(std::string_view name, const EventParameters& sent) {
  if (EnableFireBaseAnalytics) Platform::Instance().Analytics->LogEvent(std::string(name), sent);
}

void StatisticsService::Keep(std::string_view name, EventParameters parameters) {
  eventParameter_ = std::move(parameters);
  eventName_ = name;
  OnPropertyChanged<&StatisticsService::EventName>();
}

void StatisticsService::LogEvent(std::string_view name, const EventParameters& parameters) {
  if (!CanSendStats()) return;
  EventParameters all = WithPlayer(parameters);
  Send(name, all);
  const auto attribution = Service<AppsFlyerService>().Get();
  if (EnableAppsFlyer && attribution) attribution->LogEvent(std::string(name), all);
  Keep(name, std::move(all));
}

void StatisticsService::LogItemAcquired(const AcquiredItem& item, const EventParameters& extra) {
  if (!CanSendStats()) return;
  EventParameters all = Merged(WithPlayer(ToParameters(item)), extra);
  all.Set("productName", item.ProductName);
  Send("ItemAcquired", all);
  Keep("ItemAcquired", std::move(all));
}

void StatisticsService::LogCurrencySpent(const AcquiredItem& item, const EventParameters& extra) {
  if (!CanSendStats()) return;
  Send("ItemSpent", {});
  Keep("ItemSpent", Merged(ToParameters(item), extra));
}

void StatisticsService::LogIapClickedEvent(const std::string& currencyType, float price) {
  if (!CanSendStats()) return;
  EventParameters all = WithPlayer({{"currencyType", currencyType}, {"currencyAmountUSD", ToText(price)}});
  Send("IAP_TRYTOBUY", all);
  Keep("IAP_TRYTOBUY", std::move(all));
}

// The store tells the makers about the sale, so this event goes without details.
void StatisticsService::LogIapSuccessEvent(const Purchase& purchase, const EventParameters& extra) {
  if (!CanSendStats()) return;
  Send("IAP_SUCCESS", {});
  Keep("IAP_SUCCESS", Merged(ToParameters(purchase), WithPlayer(extra)));
}

void StatisticsService::LogIapFailEvent(const Purchase& purchase, const EventParameters& extra) {
  if (!CanSendStats()) return;
  EventParameters all = Merged(ToParameters(purchase), WithPlayer(extra));
  Send("IAP_FAIL", all);
  Keep("IAP_FAIL", std::move(all));
}
