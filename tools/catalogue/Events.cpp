#include <algorithm>

#include "Gifts.h"
#include "Rules.h"
#include "data/db/AllRows.h"
#include "events/EachYear.h"
#include "platform/FileRemoteConfig.h"

namespace {

// One event after the other: no day has two, and where one must always be there, none is without.
enum class Between { Nothing, Days };

void CheckDates(const Catalogue& catalogue, std::string_view table, std::string_view start, std::string_view end, Between between,
                Findings& findings) {
  std::map<DateTime, std::pair<DateTime, std::string>> spans;
  Sheet sheet = catalogue.Balancing(table);
  sheet.ForEachRow([&] { spans[sheet.Time(start)] = {sheet.Time(end), sheet.Id()}; });
  std::optional<DateTime> before;
  for (const auto& [from, rest] : spans) {
    const auto& [to, id] = rest;
    if (to <= from) findings.Add(table, id, "ends before it begins");
    const bool isSound = !before || (between == Between::Days ? from > *before : from == *before + TimeSpan::FromSeconds(1));
    if (!isSound) findings.Add(table, id, "doesn't begin {0} the one before it ends", between == Between::Days ? "after" : "where");
    before = to;
  }
}

// ---- treasures and films: levels that open one after the other
struct Level {
  int rewards = 0, pieces = 0;
  std::set<std::string> locks;
};

void CheckLevels(std::string_view table, const std::string& event, const std::map<int, Level>& levels, Findings& findings) {
  constexpr int MostRewards = 3;
  int next = 1;
  for (const auto& [number, level] : levels) {
    if (number != next++) findings.Add(table, event, "has no level {0}, where everybody would stop", next - 1);
    if (level.rewards > MostRewards)
      findings.Add(table, event, "has {0} rewards in level {1}, which shows {2}", level.rewards, number, MostRewards);
    if (level.locks.size() > 1) findings.Add(table, event, "opens level {0} in two ways", number);
    if (level.pieces > 0 && level.rewards == level.pieces)
      findings.Add(table, event, "has nothing in level {0} for those who own its piece from last year", number);
    next = number + 1;
  }
  if (levels.empty()) findings.Add(table, event, "has no levels");
}

void CheckLadder(const Catalogue& catalogue, const std::string& table, std::string_view lock, Between between, Findings& findings) {
  CheckDates(catalogue, table, "StartTime", "EndTime", between, findings);
  std::map<std::string, std::map<int, Level>> events;
  for (const std::string& id : catalogue.Balancing(table).Ids()) events[id];
  Sheet contents = catalogue.Balancing(table + "Content");
  contents.ForEachRow([&] {
    Level& level = events[contents[table + "Id"]][contents.Number("Level")];
    ++level.rewards, level.pieces += RewardType(contents.Number("RewardTypeId")) == RewardType::Product;
    level.locks.insert(contents[lock]);
    if (contents.Number(contents.IdHeader()) >= EachYear)
      findings.Add(table + "Content", contents.Id(), "has a number that next year's rows take");
  });
  for (const auto& [id, levels] : events) CheckLevels(table, id, levels, findings);
}

// ---- the others
void CheckWheels(const Catalogue& catalogue, Findings& findings) {
  constexpr int Panels = 8;
  std::map<std::string, int> rows;
  Sheet sheet = catalogue.Balancing("SpinWheelTierContent");
  sheet.ForEachRow([&] {
    ++rows[sheet["TierLevel"]];
    if (RewardType(sheet.Number("RewardTypeId")) == RewardType::Product)
      findings.Add("SpinWheelTierContent", sheet.Id(), "is a piece, and who wins it twice gets nothing");
  });
  for (const std::string& tier : catalogue.Balancing("SpinWheelTier").Ids())
    if (rows[tier] != Panels) findings.Add("SpinWheelTier", tier, "has {0} prizes for {1} panels", rows[tier], Panels);
}

void CheckStashes(const Catalogue& catalogue, Findings& findings) {
  constexpr int WithTitles = 4;
  const auto ids = catalogue.Balancing("StylishStash").Ids();
  if (!ids.contains("1")) findings.Add("StylishStash", 1, "is missing: everybody begins with it");
  Sheet sheet = catalogue.Balancing("StylishStash");
  sheet.ForEachRow([&] {
    if (!ids.contains(sheet["NextId"]))
      findings.Add("StylishStash", sheet.Id(), "is followed by {0}, and there is no such stash", sheet["NextId"]);
    if (sheet.Number("Id") > WithTitles)
      findings.Add("StylishStash", sheet.Id(), "has no title: the game knows those of 1 to {0}", WithTitles);
    if (sheet.Number("MinGem") <= 0 || sheet.Number("MaxGem") <= sheet.Number("MinGem"))
      findings.Add("StylishStash", sheet.Id(), "can't be filled from {0} to {1} gems", sheet["MinGem"], sheet["MaxGem"]);
  });
}

// Its three tracks stand side by side, so that each level needs a reward in all of them.
void CheckFund(const Catalogue& catalogue, Findings& findings) {
  std::map<std::string, std::vector<int>> tracks;
  Sheet sheet = catalogue.Balancing("GrowthFundReward");
  sheet.ForEachRow([&] { tracks[sheet["TierLevel"]].push_back(sheet.Number("UnlockLevel")); });
  if (tracks.size() != 3) findings.Add("GrowthFundReward", "table", "has {0} tracks instead of 3", tracks.size());
  for (const auto& [tier, levels] : tracks)
    if (levels != tracks.begin()->second || !std::ranges::is_sorted(levels, std::less_equal()))
      findings.Add("GrowthFundReward", "track " + tier, "doesn't have the same rising levels as the others");
  for (const int deal : {2, 3})  // under these numbers it is known who has bought a track
    if (catalogue.Game->GetDeal(deal)) findings.Add("Deal", deal, "would count as bought for whoever has a track of the fund");
}

// Each season has versions of the sample book that no other one has.
void CheckSeasons(const Catalogue& catalogue, Findings& findings) {
  CheckDates(catalogue, "StickerSeason", "SeasonalStartDateTime", "SeasonalEndDateTime", Between::Nothing, findings);
  std::set<std::string> versions;
  Sheet sheet = catalogue.Balancing("StickerSeason");
  sheet.ForEachRow([&] {
    const auto versionAt = [&](const char* time) {
      return FileRemoteConfig::Read(catalogue.Content / "remote_config.json", sheet.Time(time)).values["Sticker_VERSION"];
    };
    if (!versions.insert(versionAt("SeasonalStartDateTime")).second || !versions.insert(versionAt("SeasonalEndDateTime")).second)
      findings.Add("StickerSeason", sheet.Id(), "isn't one of the seasons in {0}", "remote_config.json");
  });
}

// Who stands in an event's picture, and where.
void CheckScenes(const Catalogue& catalogue, Findings& findings) {
  const CsvFile scenes(catalogue.Content / "tables/scenes.csv");
  const std::size_t kind = scenes.Column("kind").value(), number = scenes.Column("number").value();
  std::set<std::string> known;
  for (const CsvRow& row : scenes.Rows()) known.insert(row.Cells.at(kind).value_or("") + " " + row.Cells.at(number).value_or(""));
  constexpr std::pair<const char*, const char*> shown[] = {
      {"EndlessTreasure", "treasure "}, {"EndlessVideo", "films "}, {"Collection", "collection "}, {"BookOfTreasure", "book "}};
  const auto need = [&](std::string_view table, const std::string& scene, const auto& id) {
    if (!known.contains(scene)) findings.Add(table, id, "has no picture: scenes.csv needs a row \"{0}\"", scene);
  };
  for (const auto& [table, name] : shown)
    for (const std::string& id : catalogue.Balancing(table).Ids()) need(table, name + id, id);
  for (const auto& deal : catalogue.All<Tovani::KIV::DB::Deal>())
    if (deal->ItemCount > 0) need("DealTheme", Format("deal {0}", deal->DealThemeId), deal->DealThemeId);
}

}  // namespace

void CheckEvents(const Catalogue& catalogue, Findings& findings) {
  CheckLadder(catalogue, "EndlessTreasure", "SKU", Between::Days, findings);
  CheckLadder(catalogue, "EndlessVideo", "RequireVideo", Between::Nothing, findings);
  CheckWheels(catalogue, findings);
  CheckStashes(catalogue, findings);
  CheckFund(catalogue, findings);
  CheckScenes(catalogue, findings);
  CheckSeasons(catalogue, findings);
}
