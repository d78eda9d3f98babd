#include "contest/ParticipantReward.h"

#include "contest/ContestResultElementView.h"
#include "core/extensions/StringExtensions.h"
#include "rewards/PayOut.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"

std::vector<RewardData> ParticipantReward() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const auto setting = [](Tag tag) { return StringExtensions::IntParseFast(Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(tag)); };
  if (setting(Tag::ENABLE_CONTEST_PARTICIPATE_REWARDS) == 0) return {};
  std::vector<RewardData> rewards{{RewardType::Coin, setting(Tag::CONTEST_PARTICIPATE_REWARD_COINS)},
                                  {RewardType::Gem, setting(Tag::CONTEST_PARTICIPATE_REWARD_GEMS)},
                                  {RewardType::Ticket, setting(Tag::CONTEST_PARTICIPATE_REWARD_TICKETS)}};
  std::erase_if(rewards, [](const RewardData& reward) { return reward.Amount < 1; });
  return rewards;
}

std::string ParticipantRewardText() {
  std::string all;
  for (const RewardData& reward : ParticipantReward()) all += Format("{0}{1}", all.empty() ? "" : " · ", PrizeText(reward));
  return all;
}

void GetParticipantReward() {
  if (const auto rewards = ParticipantReward(); !rewards.empty()) PayOut(TransactionPlace::ChallengeJoined, rewards);
}
