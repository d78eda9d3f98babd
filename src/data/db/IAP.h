#pragma once
#include "data/sqlite/Row.h"
#include "rewards/CurrencyType.h"
#include "rewards/RewardType.h"

namespace Tovani::KIV::DB {

// Money that the store sells.
class IAP : public SQLite::Row<IAP> {
 public:
  int IAPId = 0;
  int Type = 0;
  std::optional<std::string> Cost;  // "$4.99"
  int Gain = 0;
  std::optional<std::string> Currency;  // "Gem", "Coin"
  std::optional<std::string> Description;
  std::optional<std::string> Sku;
  std::optional<std::string> Highlight;
  struct Fields : FieldList<&IAP::IAPId, &IAP::Type, &IAP::Cost, &IAP::Gain, &IAP::Currency, &IAP::Description, &IAP::Sku,
                            &IAP::Highlight> {};

  ::CurrencyType CurrencyType() const;  // gems or coins
  ::RewardType RewardType() const;
  std::string_view CurrencyIcon() const;  // sprites
  std::string_view CurrencyDetailIcon() const;
  std::string ImagePath() const;  // below the content root
};

}  // namespace Tovani::KIV::DB
