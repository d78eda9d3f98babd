#pragma once
#include <algorithm>

#include "EventPublisher.h"
#include "events/films/EndlessVideoTables.h"
#include "events/fund/GrowthFundTables.h"
#include "events/stickers/StickerTables.h"
#include "events/wheel/SpinWheelTables.h"

// Rows whose flags are words: "TRUE" and "FALSE", or "Y" and nothing. One is set when its cell has the letter.
template <class Row, char Letter, auto... Flags>
class FlagImporter : public TableImporter<Row> {
 public:
  FlagImporter(const std::string& csvFilename, CsvRules rules) : TableImporter<Row>(csvFilename, WithoutFlags(std::move(rules))) {}

 protected:
  void Complete(Row& row) override { ((row.*Flags = IsSet(NameOf<Flags>())), ...); }

 private:
  static CsvRules WithoutFlags(CsvRules rules) {
    (rules.Headers.emplace(NameOf<Flags>(), ""), ...);
    return rules;
  }
  bool IsSet(std::string_view header) const {
    return std::ranges::any_of(this->Text(header).value_or(""), [](char sign) { return (sign | 0x20) == Letter; });
  }
};

template <> struct ImporterOf<Tovani::KIV::DB::SpinWheelTier> {
  using Row = Tovani::KIV::DB::SpinWheelTier;
  using Type = FlagImporter<Row, 't', &Row::isFree, &Row::isVideo>;
};
template <> struct ImporterOf<Pellida::EndlessVideoEvent::EndlessVideoContent> {
  using Row = Pellida::EndlessVideoEvent::EndlessVideoContent;
  using Type = FlagImporter<Row, 'y', &Row::RequireVideo>;
};
template <> struct ImporterOf<GrowthFundTierData> { using Type = FlagImporter<GrowthFundTierData, 't', &GrowthFundTierData::isFree>; };

// The content's column is spelt so.
class StickerSeasonRewardImporter : public TableImporter<StickerSeasonReward> {
 public:
  StickerSeasonRewardImporter(const std::string& csvFilename, CsvRules rules)
      : TableImporter(csvFilename, {.Guard = std::move(rules.Guard), .Headers = {{"RewardContentId", "RewardContentd"}}}) {}
};
template <> struct ImporterOf<StickerSeasonReward> { using Type = StickerSeasonRewardImporter; };

// Its file has another name than the table.
class GrowthFundRewardImporter : public TableImporter<GrowthFundRewardData> {
 public:
  GrowthFundRewardImporter(const std::string&, CsvRules rules) : TableImporter("KIV Balancing - GrowthFundReward.csv", std::move(rules)) {}
};
template <> struct ImporterOf<GrowthFundRewardData> { using Type = GrowthFundRewardImporter; };
