#include "events/fund/GrowthFundController.h"

#include <algorithm>
#include <map>

#include "data/GlobalNamingText.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPService.h"
#include "startup/StartContent.h"
#include "support/CustomerService.h"

static const StartContent fund("DownloadGrowthFund", 15, 25, [](auto done) {
  Service<GrowthFundController>() = std::make_shared<GrowthFundController>();
  Service<GrowthFundController>()->DownloadJsons(done);
});
static const Delivery delivery("GrowthFund", [](const Order& order) { Service<GrowthFundController>()->UnlockTier(order.Tier); },
                               Delivery::Ask<GrowthFundController>);

namespace {

constexpr int HighestLevel = 1000;  // that a file may name

int BitOf(int tierLevel) { return 1 << (tierLevel - 1); }

bool IsSound(const GrowthFundRewardData& reward) {
  const bool isSound = reward.TierLevel >= 1 && reward.TierLevel <= GrowthFundController::Tracks && reward.UnlockLevel >= 0 &&
                       reward.UnlockLevel <= HighestLevel;
  if (!isSound) LogError(Format("The fund has no track {0} at level {1}", reward.TierLevel, reward.UnlockLevel));
  return isSound;
}

}  // namespace

void GrowthFundController::DownloadJsons(std::function<void()> done) {
  using Tag = FirebaseRemoteConfigService::Tag;
  const int version = EventFiles::Version(Tag::GROWTH_FUND_VERSION, Tag::GROWTH_FUND_DEVELOPMENT_VERSION, GameManager::UseDevelopmentAppDb);
  jsonEnabled_ = Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(Tag::ENABLE_GROWTH_FUND) == "1";
  if (version < 1) return done();
  EventFiles::Fetch<GrowthFundTables>("GrowthFund", version, [self = Ref(this), done = std::move(done)](const auto& tables) {
    if (self && tables) self->Initialize(std::move(*tables));
    done();
  });
}

// Levels that miss a track are left out: the three stand side by side.
void GrowthFundController::Initialize(GrowthFundTables tables) {
  tiers_ = std::move(tables.GrowthFundTier);
  std::map<int, std::vector<GrowthFundRewardData>> levels;
  for (const auto& reward : tables.GrowthFundRewards)
    if (IsSound(reward)) levels[reward.UnlockLevel].push_back(reward);
  rows_.clear();
  for (auto& [level, rewards] : levels) {
    std::ranges::stable_sort(rewards, {}, &GrowthFundRewardData::TierLevel);
    if (rewards.size() == Tracks) rows_.push_back({level, {rewards[0], rewards[1], rewards[2]}});
  }
  RememberLevel();
  OnPropertyChanged<&GrowthFundController::IsEventEnabled>();
}

bool GrowthFundController::IsEventEnabled() const { return jsonEnabled_ && !rows_.empty() && Player().UserLevel() > 1; }

const GrowthFundTierData* GrowthFundController::GetTierData(int tierLevel) const {
  const auto found = std::ranges::find(tiers_, tierLevel, &GrowthFundTierData::TierLevel);
  return found == tiers_.end() ? nullptr : &*found;
}

bool GrowthFundController::HasTier(int tierLevel) const { return Player().EventGrowthFundTier() & BitOf(tierLevel); }

RewardState GrowthFundController::StateOf(const GrowthFundRewardData& reward) const {
  if (Player().UserLevel() < reward.UnlockLevel || !HasTier(reward.TierLevel)) return RewardState::Locked;
  const auto& claimed = Player().EventGrowthFundClaimedRewards;
  const auto level = std::size_t(reward.UnlockLevel);
  const bool isClaimed = level < claimed.size() && (claimed[level] & BitOf(reward.TierLevel));
  return isClaimed ? RewardState::Claimed : RewardState::Claim;
}

bool GrowthFundController::HasClaimableRewards() const {
  const auto canClaim = [this](const GrowthFundRewardData& reward) { return StateOf(reward) == RewardState::Claim; };
  return std::ranges::any_of(rows_, [&](const Row& row) { return std::ranges::any_of(row.Rewards, canClaim); });
}

void GrowthFundController::ClaimReward(const GrowthFundRewardData& reward) {
  if (StateOf(reward) != RewardState::Claim) return;
  auto& claimed = Player().EventGrowthFundClaimedRewards;
  claimed.resize(std::max(claimed.size(), std::size_t(reward.UnlockLevel) + 1));
  claimed[std::size_t(reward.UnlockLevel)] |= BitOf(reward.TierLevel);
  Player().SaveList<&UserData::EventGrowthFundClaimedRewards>();
  PayOut(TransactionPlace::GrowthFund, {reward.Reward()});
}

Order GrowthFundController::OrderOf(const GrowthFundTierData& tier) {
  IAPObject sold;
  sold.Id = tier.TierLevel, sold.IAPType = IAPType::DEAL, sold.Sku = tier.SKU, sold.Price = tier.Price;
  return {"GrowthFund", sold, GlobalNamingText::InUse()->GrowthFundTitle(), tier.TierLevel};
}

std::optional<Order> GrowthFundController::WhatIsSoldAs(const std::string& sku) const {
  const auto tier = std::ranges::find(tiers_, sku, &GrowthFundTierData::SKU);
  return sku.empty() || tier == tiers_.end() ? std::nullopt : std::optional(OrderOf(*tier));
}

void GrowthFundController::UnlockTier(int tierLevel) {
  if (tierLevel < 2 || tierLevel > Tracks) return;
  Player().SetEventGrowthFundTier(Player().EventGrowthFundTier() | BitOf(tierLevel));
  Player().Save(false);
  CustomerService::SetHasUserPay();
}

int GrowthFundController::RowsReached() const {
  return int(std::ranges::count_if(rows_, [](const Row& row) { return row.Level <= Player().UserLevel(); }));
}
bool GrowthFundController::HasNewTierUnlocked() const { return RowsReached() > previousRows_; }
void GrowthFundController::RememberLevel() { previousRows_ = RowsReached(); }
