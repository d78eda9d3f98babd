/*
 * Describes an exchange: the player gives SourceAmount of one currency for TargetAmount of
 * another. Types are stored as text and converted when asked for, so a changed SourceType shows at
 * once in its enum and icon.
 */
#pragma once
#include "data/sqlite/Row.h"
#include "rewards/CurrencyType.h"
#include "rewards/RewardType.h"

namespace Tovani::KIV::DB {

// An offer to change one currency into another.
class Convertion : public SQLite::Row<Convertion> {
 public:
  int ConvertionId = 0;
  std::optional<std::string> SourceType;  // "Gem", "Coin"
  int SourceAmount = 0;
  std::optional<std::string> TargetType;
  int TargetAmount = 0;
  std::optional<std::string> USD;
  // The column name for USD is spelled out, while the other fields are listed by member alone.
  struct Fields : FieldList<&Convertion::ConvertionId, &Convertion::SourceType, &Convertion::SourceAmount,
                            &Convertion::TargetType, &Convertion::TargetAmount, Column<"u_s_d">(&Convertion::USD)> {};

  RewardType SourceRewardTypeEnum() const;
  RewardType TargetRewardTypeEnum() const;
  CurrencyType SourceTypeEnum() const;
  CurrencyType TargetTypeEnum() const;
  std::string_view SourceTypeEnumCurrencyIcon() const;  // sprites
  std::string_view SourceTypeEnumCurrencyIconDetail() const;
  std::string_view TargetCurrencyIcon() const;
  std::string_view TargetCurrencyIconDetail() const;

  std::string ImagePath() const;  // below the content root, unless another one was set
  // An empty path brings back the picture that goes by the id.
  void SetImagePath(std::string path) { imagePath_ = std::move(path); }

 private:
  // Isn't in Fields, so it is no column of the row.
  std::string imagePath_;
};

}  // namespace Tovani::KIV::DB
