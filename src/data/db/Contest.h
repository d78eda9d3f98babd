#pragma once
#include "data/Remembered.h"
#include "data/db/ContestRequirement.h"
#include "rewards/RewardType.h"

struct ContestEntityInfo;

namespace Tovani::KIV::DB {

class Product;

// A contest that the game server runs: what it asks for, when it takes looks, and what a good one wins.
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

  // Only the server tells these: a contest from a table keeps them as they were, and its dates too.
  struct ServerOnly : FieldList<&Contest::RewardProductTypeString, &Contest::ParticipantContent, &Contest::GoodContent,
                                &Contest::RewardAmount, &Contest::rerunId> {};
  void SetInt(std::string_view member, std::int32_t value) override;
  void SetString(std::string_view member, std::optional<std::string> value) override;
  void SetDateTime(std::string_view, DateTime) override {}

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
  std::string_view ContestTypeIcon() const { return IsMakeupContest() ? "category_lips" : "category_dresses"; }  // a sprite

  std::string RichShowDescription() const { return ConvertToRichText(ShowDescription); }
  std::string RichVoteDescription() const { return ConvertToRichText(VoteDescription); }
  std::string ConvertToRichText(const std::optional<std::string>& text) const;  // "a /bold\\ word"

  // Pictures: those of the contest that this one repeats, if it does. The paths are below the content root.
  int RerunIdInt() const;
  std::string MoodboardBg() const;
  std::string FashionBg() const;
  std::string MoodboardIcon() const;
  std::string TipImage() const;
  std::string MoodboardPath() const;
  std::string FashionPath() const;
  std::string MoodboardIconPath() const;
  std::string TipImagePath() const;

  std::string ContestTopTenKey() const;

  // Voting goes on for some hours after the last look was taken.
  int MaxVotingHours() const { return IsDailyContest() ? 18 : 48; }
  int MinVotingHours() const { return 12; }
  int EarlyRoundHours() const { return IsDailyContest() ? 2 : 8; }
  int FinalRoundHours() const { return IsDailyContest() ? 6 : 12; }
  DateTime VoteEndsDate() const;  // of the round that is on
  DateTime ResultDate() const { return SubmitEndTime.AddHours(MaxVotingHours()); }

  // Prizes at today's rate. Premium contests have rates of their own.
  ::RewardType ParticipantCurrencyType() const;
  ::RewardType GoodCurrencyType() const;
  ::RewardType RewardProductType() const;
  float ContestCoinMultiplier() const;
  float ContestGemMultiplier() const;
  float ContestTicketMultiplier() const;
  int ParticipantPrizeFinal() const;
  int GoodPrizeFinal() const;
  int RewardProducrPrizeFinal() const;
  std::shared_ptr<Product> RewardProduct() const;

  std::shared_ptr<::ContestEntityInfo> ContestEntityInfo() const;  // a player without an entry gets one

  struct Computed : GetterList<
      &Contest::RichShowDescription, &Contest::RichVoteDescription, &Contest::MoodboardBg, &Contest::FashionBg,
      &Contest::MoodboardIcon, &Contest::TipImage, &Contest::MoodboardPath, &Contest::MoodboardIconPath, &Contest::FashionPath,
      &Contest::ContestTopTenKey, &Contest::TipImagePath, &Contest::ContestTypeIcon, &Contest::IsFashionContest,
      &Contest::IsMakeupContest, &Contest::IsDailyContest, &Contest::MaxVotingHours, &Contest::MinVotingHours,
      &Contest::EarlyRoundHours, &Contest::FinalRoundHours, &Contest::VoteEndsDate, &Contest::ResultDate,
      &Contest::ContestCoinMultiplier, &Contest::ContestGemMultiplier, &Contest::ContestTicketMultiplier,
      &Contest::ParticipantPrizeFinal, &Contest::GoodPrizeFinal, &Contest::RewardProducrPrizeFinal> {};

 private:
  int ImageId() const { return RerunIdInt() >= 1 ? RerunIdInt() : ContestId; }
  int AtTodaysRate(int amount, ::RewardType type) const;

  Remembered<Product> rewardProduct_;
};

}  // namespace Tovani::KIV::DB
