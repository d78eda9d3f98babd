#pragma once
#include <string>

enum class IAPType {
  NONE, COIN, GEM, DEAL, STYLISHSTASH, EndlessTreasure, EndlessVideo, SpinWheel, DynamicIAP, IAPPack, AdsFree
};

// The player's purchase of one thing that the store sells.
struct IAPObject {
  int Id = 0;
  ::IAPType IAPType = ::IAPType::NONE;
  float Price = 0;
  std::string Sku;
};
