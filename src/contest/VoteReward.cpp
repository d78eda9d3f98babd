#include "contest/VoteReward.h"

#include "data/db/Contest.h"
#include "rewards/Money.h"
#include "rewards/Multiplied.h"

std::vector<RewardData> VoteRewards(const Tovani::KIV::DB::Contest& contest) {
  using Tag = FirebaseRemoteConfigService::Tag;
  return Money(Multiplied(contest.VoteRewardCash, Tag::CONTEST_VOTE_REWARD_COINS_MULTUIPLE),
               Multiplied(contest.VoteRewardGem, Tag::CONTEST_VOTE_REWARD_GEMS_MULTUIPLE),
               Multiplied(contest.VoteRewardTicket, Tag::CONTEST_VOTE_REWARD_TICKETS_MULTUIPLE));
}
