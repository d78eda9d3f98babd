#pragma once
#include <memory>
#include <vector>

#include "data/stored/ContestRequirement.h"

namespace Tovani::KIV::DB::Stored {

// A contest as its table and the game server tell it: what it asks for, when it takes looks, and what a good one wins.
class Contest : public SQLite::Row<Contest> {
 public:
  static constexpr std::string_view FashionContest = "Fashion", MakeupContest = "Makeup", DailyContest = "Daily";
  static constexpr std::string_view RewardItemText = "item", RewardCoinText = "coin", RewardeGemText = "gem";

  std::optional<std::string> Title;
  std::optional<std::string> ContestType;  // one of the three above
  int ContestId = 0;
  int RefId = 0;
  int TargetDealThemeId = 0;  // 0 for none
  std::optional<std::string> ShowDescription, ShortDescription, VoteDescription;
  int NumberReq = 0;
  DateTime SubmitStartTime, SubmitEndTime;
  int ReqTicket = 0, ReqGem = 0, ReqCoin = 0;  // the fee
  int RewardProductID = 0;  // 0 for none
  int OptionalZoomLevel = 0;
  std::optional<std::string> OptionalRotateAngle;
  int ParticipantPrize = 0;
  std::optional<std::string> ParticipantCurrency;
  int GoodPrize = 0;
  std::optional<std::string> GoodCurrency;
  std::optional<std::string> ParticipantPrizeScore, GoodPrizeScore, RewardItemScore;  // "75%"
  int TopLowValue = 0, TopMidValue = 0, TopHighValue = 0;  // ranks, and the gems that they win
  int TopLowGems = 0, TopMidGems = 0, TopHighGems = 0;
  int MinVotesNeeded = 0;
  int StartTimeStamp = 0, EndTimeStamp = 0;
  int AlreadyVoted = 0;
  int BasePercent = 0;
  std::optional<std::string> TableName, Brand, ContestRequirementIds;
  int VoteRewardGem = 0, VoteRewardCash = 0, VoteRewardTicket = 0;
  bool Premium = false;
  std::optional<std::string> RewardProductTypeString;
  int ParticipantContent = 0, GoodContent = 0;
  int RewardAmount = 0;
  std::optional<std::string> rerunId;  // the number of the contest that this one repeats
  struct Fields : FieldList<
      &Contest::Title, &Contest::ContestType, &Contest::ContestId, &Contest::RefId, &Contest::TargetDealThemeId,
      &Contest::ShowDescription, &Contest::ShortDescription, &Contest::VoteDescription, &Contest::NumberReq,
      &Contest::SubmitStartTime, &Contest::SubmitEndTime, &Contest::ReqTicket, &Contest::ReqGem, &Contest::ReqCoin,
      &Contest::RewardProductID, &Contest::OptionalZoomLevel, &Contest::OptionalRotateAngle, &Contest::ParticipantPrize,
      &Contest::ParticipantCurrency, &Contest::GoodPrize, &Contest::GoodCurrency, &Contest::ParticipantPrizeScore,
      &Contest::GoodPrizeScore, &Contest::RewardItemScore, &Contest::TopLowValue, &Contest::TopMidValue,
      &Contest::TopHighValue, &Contest::TopLowGems, &Contest::TopMidGems, &Contest::TopHighGems, &Contest::MinVotesNeeded,
      &Contest::StartTimeStamp, &Contest::EndTimeStamp, &Contest::AlreadyVoted, &Contest::BasePercent, &Contest::TableName,
      &Contest::Brand, &Contest::ContestRequirementIds, &Contest::VoteRewardGem, &Contest::VoteRewardCash,
      &Contest::VoteRewardTicket, &Contest::Premium, &Contest::RewardProductTypeString, &Contest::ParticipantContent,
      &Contest::GoodContent, &Contest::RewardAmount, Column<"rerunId">(&Contest::rerunId)> {};
  struct PrimaryKey : FieldList<&Contest::ContestId> {};

  std::vector<std::shared_ptr<ContestRequirement>> ContestRequirementList;
  bool final_round_started = false;  // of the voting
  int average_voted_count = 0;
  float AverageVotedCount = 9999999;
  bool IsBlackListed = false;
  struct JsonFields : JoinedFields<FieldList<&Contest::ContestRequirementList, &Contest::final_round_started,
                                             &Contest::average_voted_count, &Contest::AverageVotedCount,
                                             &Contest::IsBlackListed>, Fields> {};

  bool IsFashionContest() const { return ContestType == FashionContest; }
  bool IsMakeupContest() const { return ContestType == MakeupContest; }
  bool IsDailyContest() const { return ContestType == DailyContest; }

  // Voting goes on for some hours after the last look was taken.
  int MaxVotingHours() const { return IsDailyContest() ? 18 : 48; }
  int MinVotingHours() const { return 12; }
  int EarlyRoundHours() const { return IsDailyContest() ? 2 : 8; }
  int FinalRoundHours() const { return IsDailyContest() ? 6 : 12; }
  DateTime VoteEndsDate() const;  // of the round that is on
  DateTime ResultDate() const { return SubmitEndTime.AddHours(MaxVotingHours()); }
};

}  // namespace Tovani::KIV::DB::Stored
