#include "events/wheel/SpinWheelService.h"

#include <algorithm>

#include "player/UserDataService.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/StartContent.h"

using Tovani::KIV::DB::SpinWheelTier;

static const StartContent wheel("DownloadSpinWheel", 9, 50, [](auto done) {
  Service<SpinWheelService>() = std::make_shared<SpinWheelService>();
  Service<SpinWheelService>()->DownloadJson(done);
});

void SpinWheelService::DownloadJson(std::function<void()> done) {
  using Tag = FirebaseRemoteConfigService::Tag;
  if (Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(Tag::ENABLE_SPIN_WHEEL) != "1") return done();
  const int version = EventFiles::Version(Tag::SPIN_WHEEL_VERSION, Tag::SPIN_WHEEL_DEBUG_VERSION);
  EventFiles::Fetch<SpinWheelTables>("SpinWheel", version, [self = Ref(this), done = std::move(done)](const auto& tables) {
    if (self && tables) self->OnLoadJsonData(std::move(*tables));
    done();
  });
}

void SpinWheelService::OnLoadJsonData(SpinWheelTables tables) {
  tiers_ = std::move(tables.SpinWheelTier);
  contents_.clear();
  for (auto& content : tables.SpinWheelTierContent) contents_[content.TierLevel].push_back(std::move(content));
  SetIsEnable(true);
  ReadUserData();
}

// The spin of the day. Who still has one gets no second. Only the day on which it came counts: it may turn the wheel after midnight.
void SpinWheelService::ReadUserData() {
  const auto player = Service<UserDataService>().Get();
  const bool isNewDay = TimeManager::Instance()->IsNewDay(player->UserData->LastCollectDailySpinWheelDate());
  if (!isNewDay || player->SubmittedChallengeCount() < LeastChallenges) return;
  if (GetOwnedSpinWheel(FreeTier) < 1) GameManager::Instance()->Give(RewardType::SpinWheel, FreeTier, 1, TransactionPlace::FreeSpin);
  player->UserData->SetLastCollectDailySpinWheelDate(TimeManager::Instance()->CurrentTime());
  player->Save(false);
}

const SpinWheelService::Contents& SpinWheelService::ContentsOf(int tier) const {
  static const Contents none;
  const auto found = contents_.find(tier);
  return found == contents_.end() ? none : found->second;
}

const SpinWheelTier* SpinWheelService::GoldenWheel() const {
  const auto found = std::ranges::find(tiers_, GoldenTier, &SpinWheelTier::TierLevel);
  return found == tiers_.end() ? nullptr : &*found;
}

int SpinWheelService::GetOwnedSpinWheel(int tier) const { return Service<UserDataService>()->GetSpinWheelCount(tier); }
