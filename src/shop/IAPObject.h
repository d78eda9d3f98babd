#pragma once
#include <string>
#include <string_view>

enum class IAPType {
  NONE, COIN, GEM, DEAL, STYLISHSTASH, EndlessTreasure, EndlessVideo, SpinWheel, DynamicIAP, IAPPack, AdsFree
};

// The player's purchase of one thing that the store sells.
struct IAPObject {
  int Id = 0;
  ::IAPType IAPType = ::IAPType::NONE;
  float Price = 0;
  std::string Sku;

  // Where the store sells something that has no price of its own: the first number in it, 0.99 for "pack_0.99".
  static float PriceIn(std::string_view sku);
};
