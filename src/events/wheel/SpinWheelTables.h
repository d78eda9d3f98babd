#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"
#include "rewards/RewardData.h"

namespace Tovani::KIV::DB {

// How one gets a spin of a wheel.
struct SpinWheelTier {
  int TierLevel = 0;
  bool isFree = false, isVideo = false;
  std::string Price, SKU;  // of one that is sold
  struct Fields : FieldList<&SpinWheelTier::TierLevel, &SpinWheelTier::isFree, &SpinWheelTier::isVideo, &SpinWheelTier::Price,
                            &SpinWheelTier::SKU> {};
};

enum class SpinWheelColors { Default, Red, Purple, Silver, Gold };

// A panel of a wheel.
struct SpinWheelTierContent {
  int SpinWheelContentId = 0, TierLevel = 0;
  std::string RewardType;
  int RewardTypeId = 0;
  int RewardTypeContent = 0;  // a collection, a tier of spins, a product
  int Amount = 0;
  std::string SpecialColor;
  struct Fields : FieldList<&SpinWheelTierContent::SpinWheelContentId, &SpinWheelTierContent::TierLevel, &SpinWheelTierContent::RewardType,
                            &SpinWheelTierContent::RewardTypeId, &SpinWheelTierContent::RewardTypeContent, &SpinWheelTierContent::Amount,
                            &SpinWheelTierContent::SpecialColor> {};

  ::RewardType RewardTypeEnum() const { return ::RewardType(RewardTypeId); }
  SpinWheelColors SpecialColorEnum() const { return Parse<SpinWheelColors>(SpecialColor).value_or(SpinWheelColors::Default); }
  RewardData Reward() const { return {RewardTypeEnum(), Amount, RewardTypeContent}; }  // what it pays
};

}  // namespace Tovani::KIV::DB

struct SpinWheelTables {
  std::vector<Tovani::KIV::DB::SpinWheelTier> SpinWheelTier;
  std::vector<Tovani::KIV::DB::SpinWheelTierContent> SpinWheelTierContent;
  struct Fields : FieldList<&SpinWheelTables::SpinWheelTier, &SpinWheelTables::SpinWheelTierContent> {};
};
