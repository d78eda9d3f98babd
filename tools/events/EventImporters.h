#pragma once
#include "EventPublisher.h"
#include "events/fund/GrowthFundTables.h"
#include "events/wheel/SpinWheelTables.h"

// What stands in the tables of the events as words instead of numbers.

template <class Row>
class WordImporter : public TableImporter<Row> {
 public:
  WordImporter(const std::string& csvFilename, std::map<std::string, std::string> words) : TableImporter<Row>(csvFilename, {.Headers = std::move(words)}) {}

 protected:
  bool IsTrue(std::string_view header) const { return names::EqualIgnoringCase(this->Text(header).value_or(""), "TRUE"); }
};

class SpinWheelTierImporter : public WordImporter<Tovani::KIV::DB::SpinWheelTier> {
 public:
  explicit SpinWheelTierImporter(const std::string& csvFilename) : WordImporter(csvFilename, {{"isFree", ""}, {"isVideo", ""}}) {}

 protected:
  void Complete(Tovani::KIV::DB::SpinWheelTier& tier) override { tier.isFree = IsTrue("isFree"), tier.isVideo = IsTrue("isVideo"); }
};
template <> struct ImporterOf<Tovani::KIV::DB::SpinWheelTier> { using Type = SpinWheelTierImporter; };

class GrowthFundTierImporter : public WordImporter<GrowthFundTierData> {
 public:
  explicit GrowthFundTierImporter(const std::string& csvFilename) : WordImporter(csvFilename, {{"isFree", ""}}) {}

 protected:
  void Complete(GrowthFundTierData& tier) override { tier.isFree = IsTrue("isFree"); }
};
template <> struct ImporterOf<GrowthFundTierData> { using Type = GrowthFundTierImporter; };

class GrowthFundRewardImporter : public WordImporter<GrowthFundRewardData> {
 public:
  explicit GrowthFundRewardImporter(const std::string&) : WordImporter("KIV Balancing - GrowthFundReward.csv", {{"RewardType", ""}}) {}

 protected:
  void Complete(GrowthFundRewardData& reward) override {
    const auto type = Parse<RewardType>(Text("RewardType").value_or(""));
    if (!type) Fail("RewardType", "there is no such reward");
    reward.RewardType = int(*type);
  }
};
template <> struct ImporterOf<GrowthFundRewardData> { using Type = GrowthFundRewardImporter; };
