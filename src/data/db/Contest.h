#pragma once
#include "data/Remembered.h"
#include "data/stored/Contest.h"
#include "rewards/RewardType.h"

struct ContestEntityInfo;

namespace Tovani::KIV::DB {

class Product;

// A contest that the game server runs, with its pictures, its prizes at today's rate and the player's entry.
class Contest : public Stored::Contest {
 public:
  // Only the server tells these: a contest from a table keeps them as they were, and its dates too.
  struct ServerOnly : FieldList<&Contest::RewardProductTypeString, &Contest::ParticipantContent, &Contest::GoodContent,
                                &Contest::RewardAmount, &Contest::rerunId> {};
  void SetInt(std::string_view member, std::int32_t value) override;
  void SetString(std::string_view member, std::optional<std::string> value) override;
  void SetDateTime(std::string_view, DateTime) override {}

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
