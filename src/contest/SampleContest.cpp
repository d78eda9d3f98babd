#include "contest/SampleContest.h"

#include "data/db/Contest.h"
#include "shell/GameManager.h"
#include "ui/BindingManager.h"

std::shared_ptr<Tovani::KIV::DB::Contest> SampleContest() {
  const auto contest = std::make_shared<Tovani::KIV::DB::Contest>();
  contest->ContestId = 136;
  contest->Title = "Rain on the Boulevard";
  contest->ContestType = "Fashion";
  contest->ShowDescription = "The city turns grey at four. Be /the colour in the puddles\\\\.";
  contest->VoteDescription = "Who would you share an umbrella with?";
  contest->ParticipantPrize = 200, contest->ParticipantCurrency = "Coin", contest->ParticipantPrizeScore = "50%";
  contest->GoodPrize = 10, contest->GoodCurrency = "Gem", contest->GoodPrizeScore = "75%";
  contest->ReqTicket = 1;
  contest->RewardProductID = 483, contest->RewardProductTypeString = "Product", contest->RewardItemScore = "90%";
  contest->VoteRewardCash = 50, contest->VoteRewardGem = 1;
  return contest;
}

void ShowSamplePhoto(RawImage& frame) {
  const auto show = [&frame] { CustomBinding<RawImage>::OnValueChanged(frame, "Images/Contest/13601.jpg", nullptr); };
  GameManager::Instance()->DelayFrame(1, Weakly(&frame, show));
}
