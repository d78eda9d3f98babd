#include "contest/VoteReward.h"

#include "data/db/Contest.h"
#include "rewards/Multiplied.h"

std::vector<RewardData> VoteRewards(const Tovani::KIV::DB::Contest& contest) {
  using Tag = FirebaseRemoteConfigService::Tag;
  std::vector<RewardData> rewards{{RewardType::Coin, Multiplied(contest.VoteRewardCash, Tag::CONTEST_VOTE_REWARD_COINS_MULTUIPLE)},
                                  {RewardType::Gem, Multiplied(contest.VoteRewardGem, Tag::CONTEST_VOTE_REWARD_GEMS_MULTUIPLE)},
                                  {RewardType::Ticket, Multiplied(contest.VoteRewardTicket, Tag::CONTEST_VOTE_REWARD_TICKETS_MULTUIPLE)}};
  std::erase_if(rewards, [](const RewardData& reward) { return reward.Amount < 1; });
  return rewards;
}
