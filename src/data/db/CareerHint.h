/*
 * Describes one hint row and what a shop screen needs to show it: the message, the price with its
 * icon, and whether it is already bought.
 */
#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"
#include "rewards/CurrencyType.h"

namespace Tovani::KIV::Localization { class CareerHint; }

namespace Tovani::KIV::DB {

// Advice on a career stage, for sale.
class CareerHint : public SQLite::Row<CareerHint> {
 public:
  int CareerHintId = 0;
  int CareerId = 0;
  int Order = 0;
  // Stays as the table's text; CurrencyTypeEnum() converts it and reads a missing value as empty
  // text.
  std::optional<std::string> CurrencyType;  // "Coin", "Gem"
  int Cost = 0;
  struct Fields : FieldList<&CareerHint::CareerHintId, &CareerHint::CareerId, &CareerHint::Order, &CareerHint::CurrencyType,
                            &CareerHint::Cost> {};

  std::shared_ptr<Localization::CareerHint> CareerHintLang() const;
  std::string HintMessage() const;
  bool IsUnlocked() const;  // by this player
  ::CurrencyType CurrencyTypeEnum() const;
  std::string_view CurrencyIcon() const;  // a sprite

 private:
  Remembered<Localization::CareerHint> lang_;
};

}  // namespace Tovani::KIV::DB
