#pragma once
#include <functional>
#include <map>
#include <vector>

#include "core/NotifyProperty.h"
#include "events/wheel/SpinWheelTables.h"

// The parasols that can be turned: what lies on their panels, and how many spins the player has. The first tier is free once a day, the
// second costs a film, the third is sold, and the others come from clients and polls.
class SpinWheelService : public NotifyPropertyBase {
 public:
  static constexpr int FreeTier = 1, VideoTier = 2, GoldenTier = 3;
  static constexpr int LeastChallenges = 3;  // entered, before the wheel turns for nothing
  using Contents = std::vector<Tovani::KIV::DB::SpinWheelTierContent>;

  // The action runs once, whether or not there is a wheel afterwards.
  void DownloadJson(std::function<void()> done);
  void OnLoadJsonData(SpinWheelTables tables);

  bool IsEnable() const { return isEnable_; }
  void SetIsEnable(bool isOn) { isEnable_ = isOn, OnPropertyChanged<&SpinWheelService::IsEnable>(); }
  bool CanShowDailyWheelPanel() const { return GetOwnedSpinWheel(FreeTier) > 0; }

  const Contents& ContentsOf(int tier) const;  // in the order of the panels; empty for an unknown tier
  const Tovani::KIV::DB::SpinWheelTier* GoldenWheel() const;  // none while it isn't sold
  bool HasGoldenWheel() const { return GoldenWheel() || GetOwnedSpinWheel(GoldenTier) > 0; }  // to buy, or bought

  int GetOwnedSpinWheel(int tier) const;

 private:
  void ReadUserData();

  bool isEnable_ = false;
  std::vector<Tovani::KIV::DB::SpinWheelTier> tiers_;
  std::map<int, Contents> contents_;
};
