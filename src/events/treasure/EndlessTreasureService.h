#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "core/NotifyProperty.h"
#include "events/ladder/Ladder.h"
#include "shop/Order.h"

namespace Pellida::EndlessTreasureEvent {

struct EndlessTreasureTables;

// The seamstress's cabinets: all that stand open now, each with drawers of its own.
class EndlessTreasureService : public NotifyPropertyBase {
 public:
  static constexpr const char* FeatureName = "EndlessTreasure";
  using Treasures = std::vector<std::shared_ptr<TreasureLadder>>;

  void Init();  // fetches the tables; again when the player has collected her first result
  void SetUp(const EndlessTreasureTables& tables);

  bool IsEnable() const { return !EndlessTreasureTobeNotified_.empty(); }
  const Treasures& EndlessTreasureTobeNotified() const { return EndlessTreasureTobeNotified_; }  // those that the player's level allows

  static Order OrderOf(const Ladder& treasure, const LadderContent& level);
  std::optional<Order> WhatIsSoldAs(const std::string& sku) const;
  void Deliver(const Order& order);

  // For developers: whatever its dates are
  void CheatEnableEndlessTreasure(int id);
  void CheatEnableEndlessTreasure();

 private:
  void Offer(const std::shared_ptr<TreasureLadder>& treasure);
  bool IsCurrent(int id) const;

  std::shared_ptr<const EndlessTreasureTables> tables_;
  Treasures current_, EndlessTreasureTobeNotified_;
};

}  // namespace Pellida::EndlessTreasureEvent
