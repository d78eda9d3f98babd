#include "challenges/CareerResult.h"

#include <cmath>

#include "challenges/CareerService.h"
#include "contest/ScoreStatistics.h"
#include "data/GlobalNamingText.h"
#include "data/db/Career.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "startup/Entrance.h"

using Tovani::KIV::DB::Career;

namespace {

std::vector<RewardData> Prizes(const Career& career) {
  std::vector<RewardData> prizes{{RewardType::Coin, CareerService::CoinReward(career.CareerInfo()->Star)},
                                 {RewardType::Gem, CareerService::GemReward()}};
  if (const auto product = career.RewardProduct()) prizes.push_back({RewardType::Product, 1, product->ProductId});
  return prizes;
}

void Collect(const Career& career, const std::shared_ptr<InBoxObject>& message) {
  const auto& player = Service<UserDataService>();
  const auto info = career.CareerInfo();
  if (std::exchange(info->IsRewarded, true)) return;
  std::vector<RewardData> prizes = Prizes(career);
  if (const auto product = career.RewardProduct(); product && product->IsOwnedOrRented()) prizes.pop_back();
  player->UpdateCareerInfo(info);
  message->IsRewarded = message->IsRead = true;
  player->UpdateInBoxObject(message);
  PayOut(TransactionPlace::CareerResult, prizes, true);
}

}  // namespace

void RateCareer(ChallengeResult& result) {
  const auto texts = GlobalNamingText::InUse();
  const int score = result.ScorePercent;
  const auto say = [&](std::string message, std::string_view sound) { result.Message = std::move(message), result.Sound = sound; };
  if (score >= 90) say(texts->CareerFabulousMsg(), SoundTag::WonChallenge);
  else if (score >= 80) say(texts->CareerExcellentMsg(), SoundTag::GreatChallenge);
  else if (score >= 70) say(texts->CareerWelldoneMsg(), SoundTag::GoodChallenge);
  else say(texts->CareerGoodMsg(), SoundTag::ParticipantChallenge);
}

ChallengeResult CareerResult(const std::shared_ptr<InBoxObject>& message) {
  const auto career = Service<CareerService>()->GetCareer(message->CareerId);
  if (!career) return {};
  if (Service<UserDataService>()->LogFirstStat(ToText(StatisticsService::FirstStat::FIRST_CAREER_RESULT_REWARD)))
    At<GameMoment::FirstResult>::Run();
  Service<StatisticsService>()->LogEvent("collectChallenge", {{"challengeName", career->Title()}, {"challengeID", ToText(career->CareerId)},
                                                              {"challengeType", "Fashion"}, {"offlineChallenge", "true"}});
  const auto info = career->CareerInfo();
  const bool isNew = info->Status != CareerStatus::COMPLETED && !career->IsWaitingForResult();  // a look that waits has its own letter
  if (isNew) Service<CareerService>()->CompleteCareer(*career);

  message->IsRewarded = info->IsRewarded;
  ChallengeResult result{.Title = career->Title(), .ImagePath = Service<CareerService>()->PhotoOf(*info),
                         .ScorePercent = int(std::nearbyint(info->Score)), .Rank = info->GetRank(), .WearIdList = info->WearIdList,
                         .IsRewarded = info->IsRewarded};
  result.PlacePath = career->FashionPath();
  if (isNew) CountScore(result.ScorePercent);
  RateCareer(result);
  for (const RewardData& prize : Prizes(*career))
    result.Prizes.push_back(std::make_shared<ContestResultElementViewModel>(prize, PrizeText(prize), "", true));
  result.Collect = [career, message] { Collect(*career, message); };
  return result;
}
