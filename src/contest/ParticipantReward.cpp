#include "contest/ParticipantReward.h"

#include "contest/ContestGoalView.h"
#include "contest/ContestResultElementView.h"
#include "core/extensions/StringExtensions.h"
#include "data/GlobalNamingText.h"
#include "events/stash/StylishStashService.h"
#include "rewards/Money.h"
#include "rewards/PayOut.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"

std::vector<RewardData> ParticipantReward() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const auto setting = [](Tag tag) {
    return StringExtensions::IntParseFast(Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(tag));
  };
  if (setting(Tag::ENABLE_CONTEST_PARTICIPATE_REWARDS) == 0) return {};
  return Money(setting(Tag::CONTEST_PARTICIPATE_REWARD_COINS), setting(Tag::CONTEST_PARTICIPATE_REWARD_GEMS),
               setting(Tag::CONTEST_PARTICIPATE_REWARD_TICKETS));
}

std::string ParticipantRewardText(bool isEntered) {
  if (isEntered) return GlobalNamingText::InUse()->Collected();
  std::string all;
  for (const RewardData& reward : ParticipantReward()) all += Format("{0}{1}", all.empty() ? "" : " · ", PrizeText(reward));
  return all;
}

void GetParticipantReward() {
  ContestGoalViewModel::CountEntry();
  if (const auto rewards = ParticipantReward(); !rewards.empty()) PayOut(TransactionPlace::ChallengeJoined, rewards, true);
  StylishStashService::AddStashGem(StylishStashService::StylishStashActionEnum::EnterChallenge);
}
