#include "contest/ContestResult.h"

#include <cmath>

#include "base/Parse.h"
#include "contest/ContestScore.h"
#include "contest/ContestService.h"
#include "contest/ScoreStatistics.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Contest.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "rewards/TicketLimit.h"
#include "shell/EventController.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"

using Tovani::KIV::DB::Contest;

namespace {

constexpr int BaseScore = 50, NoRank = 999;

struct Prize {
  RewardData reward;
  std::string score;  // that earns it
  bool isMet;
};

// Those at the top get gems, if one of their prizes is gems at all.
int GemsForRank(const Contest& contest, int rank) {
  const int gems = rank <= contest.TopHighValue ? contest.TopHighGems : rank <= contest.TopMidValue ? contest.TopMidGems
                   : rank <= contest.TopLowValue ? contest.TopLowGems : 0;
  return int(std::nearbyint(contest.ContestGemMultiplier() * float(gems)));
}

std::vector<Prize> PrizesOf(const Contest& contest, int score, int rank) {
  const auto prize = [&](RewardType type, int amount, int content, const std::optional<std::string>& needed) {
    return Prize{{type, amount, content}, needed.value_or(""), score >= PercentOf(needed)};
  };
  std::vector<Prize> prizes{
      prize(contest.ParticipantCurrencyType(), contest.ParticipantPrizeFinal(), contest.ParticipantContent, contest.ParticipantPrizeScore),
      prize(contest.GoodCurrencyType(), contest.GoodPrizeFinal(), contest.GoodContent, contest.GoodPrizeScore)};
  prizes[0].isMet = true;
  for (const std::size_t i : {1, 0}) {
    if (prizes[i].reward.RewardType != RewardType::Gem || !prizes[i].isMet) continue;
    prizes[i].reward.Amount += GemsForRank(contest, rank);
    break;
  }
  if (contest.RewardProductType() != RewardType::None)
    prizes.push_back(
        prize(contest.RewardProductType(), contest.RewardProducrPrizeFinal(), contest.RewardProductID, contest.RewardItemScore));
  return prizes;
}

bool IsDue(const Prize& prize) {
  if (prize.reward.RewardType != RewardType::Product) return prize.isMet;
  const auto product = Service<AppDataService>()->GetProdcutByProdcutId(prize.reward.ContentId);
  return prize.isMet && product && !product->IsOwnedOrRented();
}

// What earns it; or why she won't get the ticket that she has won: her purse is full, as the top bar says.
std::string MarkOf(const Prize& prize) {
  const bool isTicket = prize.isMet && prize.reward.RewardType == RewardType::Ticket;
  if (!isTicket || WithinLimit(prize.reward, TransactionPlace::ChallengeResult, Player()).Amount > 0) return prize.score;
  return Format("{0}/{1}", Player().Ticket(), GameManager::MaxTicket());
}

void Collect(const std::shared_ptr<Contest>& contest, const std::vector<Prize>& prizes, int score,
             const std::shared_ptr<InBoxObject>& message) {
  const auto player = Service<UserDataService>().Get();
  const auto entry = contest->ContestEntityInfo();
  if (std::exchange(entry->rewarded, true)) return;
  player->UpdateContestEntityInfo(entry);
  message->IsRewarded = message->IsRead = true;
  player->UpdateInBoxObject(message);
  ContestService::RemoveContestInContestWaitingResultList(contest->ContestId);
  EventController::Instance().GetContestReward(contest, score);
  std::vector<RewardData> due;
  for (const Prize& prize : prizes)
    if (IsDue(prize)) due.push_back(prize.reward);
  PayOut(TransactionPlace::ChallengeResult, due, true);
}

void Rate(ChallengeResult& result, const Contest& contest) {
  const auto texts = GlobalNamingText::InUse();
  const auto say = [&](std::string message, std::string_view sound) { result.Message = std::move(message), result.Sound = sound; };
  if (result.Rank <= contest.TopLowValue) say(texts->ContestFabulousMsg(), SoundTag::WonChallenge);
  else if (result.ScorePercent >= PercentOf(contest.RewardItemScore)) say(texts->ContestExcellentMsg(), SoundTag::GreatChallenge);
  else if (result.ScorePercent >= PercentOf(contest.GoodPrizeScore)) say(texts->ContestWelldoneMsg(), SoundTag::GoodChallenge);
  else say(texts->ContestGoodMsg(), SoundTag::ParticipantChallenge);
}

// What the profile says of the player. None is 0, or -1.
void CountRank(const ChallengeResult& result, const Contest& contest) {
  UserData& player = Player();
  const auto better = [&](int best) { return best < 1 ? result.Rank : std::min(best, result.Rank); };
  player.SetBestChallengeScore(better(player.BestChallengeScore()));
  if (contest.IsFashionContest()) player.SetBestFashionChallengeRanking(better(player.BestFashionChallengeRanking()));
  if (contest.IsMakeupContest()) player.SetBestMakeupChallengeRanking(better(player.BestMakeupChallengeRanking()));
  player.SetParticipantCount(player.ParticipantCount() + 1);
  if (result.ScorePercent >= PercentOf(contest.GoodPrizeScore)) player.SetGoodCount(player.GoodCount() + 1);
  if (result.ScorePercent >= PercentOf(contest.RewardItemScore)) player.SetRewardItemCount(player.RewardItemCount() + 1);
  if (!result.IsRewarded) player.SetWaitingResultChallengeCount(std::max(0, player.WaitingResultChallengeCount() - 1));
  player.Save(false);
}

}  // namespace

ChallengeResult ContestResult(const std::shared_ptr<InBoxObject>& message) {
  const ContestEntityInfo& sent = *message->ContestEntityInfo;
  const auto& contests = Service<ContestService>()->ContestDic();
  const auto known = contests.find(sent.contest_id);
  const int rank = ParseInt(sent.rank).value_or(0);
  ChallengeResult result{.Title = sent.contest_name, .ImagePath = sent.image_path,
                         .ScorePercent = GetContestScore(rank, sent.total_user_count, BaseScore), .Rank = rank > 0 ? rank : NoRank,
                         .WearIdList = sent.equipment_meta.EquippedProducts};
  if (known == contests.end()) return LogWarning(Format("Contest {0} is still to be fetched", sent.contest_id)), result;

  const auto contest = known->second;
  result.IsRewarded = message->IsRewarded = contest->ContestEntityInfo()->rewarded;
  result.PlacePath = contest->FashionPath();
  EventParameters parameters = ContestService::ParametersOf(sent);
  parameters.Set("offlineChallenge", "false");
  Service<StatisticsService>()->LogEvent("collectChallenge", parameters);
  CountRank(result, *contest);
  if (!result.IsRewarded) CountScore(result.ScorePercent);
  Rate(result, *contest);
  const auto prizes = PrizesOf(*contest, result.ScorePercent, result.Rank);
  for (const Prize& prize : prizes) {
    const std::string mark = result.IsRewarded ? prize.score : MarkOf(prize);
    result.Prizes.push_back(std::make_shared<ContestResultElementViewModel>(prize.reward, PrizeText(prize.reward), mark, prize.isMet));
  }
  result.Collect = [=, score = result.ScorePercent] { Collect(contest, prizes, score, message); };
  return result;
}
