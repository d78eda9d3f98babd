#pragma once
#include <array>
#include <functional>
#include <optional>

#include "core/NotifyProperty.h"
#include "events/fund/GrowthFundTables.h"
#include "shop/Order.h"

// An apprentice is measured: each level opens a reward in every track that she owns.
class GrowthFundController : public NotifyPropertyBase {
 public:
  static constexpr int Tracks = 3;

  // The rewards of one level, one for each track.
  struct Row {
    int Level = 0;
    std::array<GrowthFundRewardData, Tracks> Rewards;
  };

  // The action runs once, whether or not there is a fund afterwards.
  void DownloadJsons(std::function<void()> done);
  void Initialize(GrowthFundTables tables);

  bool IsEventEnabled() const;  // for this player
  const std::vector<Row>& Rows() const { return rows_; }  // by level
  const GrowthFundTierData* GetTierData(int tierLevel) const;
  bool HasTier(int tierLevel) const;

  RewardState StateOf(const GrowthFundRewardData& reward) const;
  bool HasClaimableRewards() const;
  void ClaimReward(const GrowthFundRewardData& reward);  // marks and pays it in one frame; once
  static Order OrderOf(const GrowthFundTierData& tier);
  std::optional<Order> WhatIsSoldAs(const std::string& sku) const;
  void UnlockTier(int tierLevel);

  bool HasNewTierUnlocked() const;  // the player has come to another row, and hasn't been told
  void RememberLevel();             // now she has
  int PinnedRow() const { return previousRows_ - 1; }  // the last one that she knows of; -1 before the first

 private:
  bool jsonEnabled_ = false;
  std::vector<GrowthFundTierData> tiers_;
  std::vector<Row> rows_;
  int previousRows_ = 0;

  int RowsReached() const;
};
