#include "shop/IAPService.h"

#include <algorithm>
#include <stdexcept>

#include "base/Contains.h"
#include "base/Format.h"
#include "core/extensions/StringExtensions.h"
#include "data/PopupTag.h"
#include "player/UserDataService.h"
#include "shell/AppsFlyerService.h"
#include "shell/BuildInfo.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "shop/DealService.h"
#include "shop/IAPManager.h"
#include "ui/PopupView.h"

std::map<std::string, Delivery::Seller>& Delivery::All() {
  static std::map<std::string, Seller> all;
  return all;
}

void Delivery::Run(const Order& order) {
  const auto seller = All().find(order.Seller);
  if (seller == All().end()) throw std::invalid_argument("Nobody delivers for " + order.Seller);
  seller->second.deliver(order);
}

std::optional<Order> Delivery::WhatIsSoldAs(const std::string& sku) {
  std::optional<Order> order;
  for (const auto& [name, seller] : All())
    if (!order && seller.find) Safely("looking for " + sku, [&, &seller = seller] { order = seller.find(sku); });
  return order;
}

namespace {

std::string KeyOf(const Order& order) { return UserDataService::GetIAPUniqueString(order.IAPType, ToText(order.Id)); }

// At once: the game may end while the player pays.
void StoreNow(UserData& player) {
  player.SaveList<&UserData::OrderList>();
  player.SendChanges();
}

// One for each sku: what is sold under it may have changed since an order that nobody paid for.
void Forget(UserData& player, const std::string& sku) {
  std::erase_if(player.OrderList, [&](const Order& order) { return order.Sku == sku; });
}

void Note(UserData& player, const Order& order) {
  Forget(player, order.Sku);
  player.OrderList.push_back(order);
  StoreNow(player);
}

void Drop(const std::string& sku) {
  Forget(Player(), sku);
  StoreNow(Player());
}

std::optional<Order> OrderOf(const UserData& player, const std::string& sku) {
  const auto order = std::ranges::find(player.OrderList, sku, &Order::Sku);
  return order == player.OrderList.end() ? Delivery::WhatIsSoldAs(sku) : *order;
}

bool Deliver(const Order& order) {
  bool isDone = false;
  Safely("delivering what was bought", [&] { Delivery::Run(order), isDone = true; });
  return isDone;
}

bool HasReceived(const UserData& player, const std::string& receipt) {
  return std::ranges::any_of(player.IAPObjectList, [&](const auto& bought) {
    const auto receipts = bought->Receipts();
    return Contains(receipts, receipt);
  });
}

std::shared_ptr<IAPObject> RecordOf(const UserDataService& player, const Order& order) {
  const auto known = player.IAPObjectDic.find(KeyOf(order));
  return known == player.IAPObjectDic.end() ? std::make_shared<IAPObject>() : known->second;
}

void Record(UserDataService& player, const Order& order, const std::string& receipt) {
  const auto record = RecordOf(player, order);
  record->Id = order.Id, record->IAPType = order.IAPType, record->Sku = order.Sku, record->Price = order.Price;
  record->IsPurchased = record->IsReceived = true;
  record->PurchaseDate = record->ReceiveDate = TimeManager::Instance()->CurrentTime();
  record->OlderReceipts = record->Receipts();
  record->Receipt = receipt;
  ++record->BuyCount;
  player.UserData->SetIapSpent(player.UserData->IapSpent() + order.Price);
  player.UpdateIAPObject(record);
}

// Reports

StatisticsService::Purchase ReportOf(const Order& order) { return {.Price = order.Price, .ItemId = order.Sku}; }
EventParameters Details(const Order& order) {
  return {{"iap_name", KeyOf(order)}, {"iap_type", ToText(order.IAPType)}, {"iap_id", ToText(order.Id)}};
}

void WriteLog(const Order& order, std::string_view status, const std::string& reason = "") {
  const auto log = BuildInfo::PurchaseLog.Get();
  if (!log) return;
  const std::string line = Format("{0},{1},1,1,{2},{3}", order.IAPType, status, KeyOf(order), order.Sku);
  log->LogToTransactionFile(reason.empty() ? line : line + "," + reason);
}

void ReportDeal(const Order& order) {
  if (!order.Sku.empty() && StringExtensions::ToLower(order.Sku).find("deal") != std::string::npos)
    Service<StatisticsService>()->LogEvent(StatisticsService::DealFunnel::DealBuySuccess, DealService::GetLatestDealParams(order.Id));
}

void ReportSuccess(const Order& order, const AppStore::Product& bought) {
  const auto statistics = Service<StatisticsService>().Get();
  statistics->LogEvent(Format(StatisticsService::IAPSuccessFormat, KeyOf(order)));
  if (!bought.Receipt.empty()) statistics->LogIapSuccessEvent(ReportOf(order), Details(order));
  WriteLog(order, "Succeeded");
  Service<AppsFlyerService>()->LogTransaction(bought.Currency, bought.Price, bought.Sku);
}

void ReportFailure(const Order& order, const std::string& reason) {
  EventParameters details = Details(order);
  details.Set("reason", reason);
  Service<StatisticsService>()->LogIapFailEvent(ReportOf(order), details);
  WriteLog(order, "Failed", reason);
}

void Fail(const Order& order, const std::string& reason, const IAPService::Action& failAction) {
  Safely("reporting a purchase", [&] { ReportFailure(order, reason); });
  if (failAction) failAction();
  if (reason == IAPManager::NoAnswer) PopupView::Tell(PopupTag::PopupPurchaseLate);
  else if (reason != AppStore::UserCancelled) PopupView::Tell(PopupTag::PopupPurchaseFailed);
}

}  // namespace

bool IAPService::IsPurchasing() {
  const auto store = IAPManager::Instance();
  return store && store->IsPurchasing();
}

void IAPService::Purchase(const Order& order, Action successAction, Action failAction) {
  Service<StatisticsService>()->LogIapClickedEvent(ToText(order.IAPType), order.Price);
  const auto store = IAPManager::Instance();
  if (const auto reason = store->WhyNoPurchase()) return Fail(order, *reason, failAction);
  Note(Player(), order);
  store->Purchase(order.Sku, [successAction](const auto&) { if (successAction) successAction(); },
                  [order, failAction](const std::string& reason) {
                    if (reason != IAPManager::NotDelivered && reason != IAPManager::NoAnswer) Drop(order.Sku);
                    Fail(order, reason, failAction);
                  });
}

bool IAPService::Receive(const AppStore::Product& bought) {
  const auto player = Service<UserDataService>().Get();
  if (!player) return false;
  if (HasReceived(*player->UserData, bought.Receipt)) return true;
  const auto order = OrderOf(*player->UserData, bought.Sku);
  if (!order) return LogError("Nobody knows what was bought as " + bought.Sku), false;
  Safely("reporting a deal", [&] { ReportDeal(*order); });  // while it is still on offer
  StoreNow(*player->UserData);  // what this frame has changed before might tear the next piece in two
  if (!Deliver(*order)) return false;
  Record(*player, *order, bought.Receipt);
  Forget(*player->UserData, bought.Sku);
  StoreNow(*player->UserData);
  Safely("reporting a purchase", [&] { ReportSuccess(*order, bought); });
  return true;
}
