#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"

enum class IAPType {
  NONE, COIN, GEM, DEAL, STYLISHSTASH, EndlessTreasure, EndlessVideo, SpinWheel, DynamicIAP, IAPPack, AdsFree
};

// The player's purchase of one thing that the store sells.
struct IAPObject {
  int Id = 0;
  ::IAPType IAPType = ::IAPType::NONE;
  bool IsPurchased = false;
  DateTime PurchaseDate;
  bool IsReceived = false;
  DateTime ReceiveDate;
  float Price = 0;
  std::string Sku;
  std::string Receipt;  // the store's; never logged
  int BuyCount = 0;
  std::vector<std::string> OlderReceipts;  // the store may report each of them again
  struct Fields : FieldList<&IAPObject::Id, &IAPObject::IAPType, &IAPObject::IsPurchased, &IAPObject::PurchaseDate, &IAPObject::IsReceived,
                            &IAPObject::ReceiveDate, &IAPObject::Price, &IAPObject::Sku, &IAPObject::Receipt, &IAPObject::BuyCount,
                            &IAPObject::OlderReceipts> {};

  std::vector<std::string> Receipts() const;  // of all purchases
  std::string IdString() const;  // "DEAL_12": under which the player's purchase is found

  // Where the store sells something that has no price of its own: the first number in it, 0.99 for "pack_0.99".
  static float PriceIn(std::string_view sku);
};
