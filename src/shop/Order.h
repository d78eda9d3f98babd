#pragma once
#include <string>
#include <vector>

#include "rewards/RewardData.h"
#include "shop/IAPObject.h"

// What a player is about to pay for. It is noted in the record before the store is asked, so that what the purchase brings
// follows from it, whatever has become of the screen or the game until then.
struct Order {
  std::string Seller;                    // whose Delivery brings it
  ::IAPType IAPType = ::IAPType::NONE;   // with the id: the player's record of the purchase, "DEAL_12"
  int Id = 0;
  int Tier = 0;                          // for sellers who have some
  std::string Sku;
  float Price = 0;                       // in dollars, for the reports
  std::vector<RewardData> Goods;         // for sellers whose tables don't tell what it was
  std::string Title;                     // as the player reads it, when the house's own store asks
  struct Fields : FieldList<&Order::Seller, &Order::IAPType, &Order::Id, &Order::Tier, &Order::Sku, &Order::Price, &Order::Goods, &Order::Title> {};

  Order() = default;
  Order(std::string seller, const IAPObject& sold, std::string title, int tier = 0, std::vector<RewardData> goods = {})
      : Seller(std::move(seller)), IAPType(sold.IAPType), Id(sold.Id), Tier(tier), Sku(sold.Sku), Price(sold.Price), Goods(std::move(goods)),
        Title(std::move(title)) {}
};
