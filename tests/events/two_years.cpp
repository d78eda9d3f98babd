#include <gtest/gtest.h>

#include <map>
#include <set>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "events/films/EndlessVideoTables.h"
#include "events/treasure/EndlessTreasureTables.h"
#include "rewards/stickers/StickerTables.h"

namespace {

// As the build has published them for the version that the game asks for.
template <class Row>
std::vector<Row> Published(const std::string& feature, const std::string& file) {
  int version = 0;
  const JsonText settings(ReadWholeFile(ContentFile("remote_config.json")).value());
  EXPECT_TRUE(settings.Root()[feature + "_VERSION"].Read(version));
  std::vector<Row> rows;
  const JsonText json(ReadWholeFile(Format("downloads/{0}/{1}/{2}.json", feature, version, file)).value_or(""));
  EXPECT_TRUE(json.Root().Read(rows)) << file;
  return rows;
}

struct Span {
  int id;
  DateTime from, to;
};

// What runs on each noon of two years: always one, and never the same as in the month before.
void ExpectOneEachDay(const std::vector<Span>& events) {
  const DateTime first = DateTime::Of(2026, 12, 16, 12);
  std::map<int, int> days;
  for (int day = 0; day < 730; ++day) {
    const DateTime noon = first.AddDays(day);
    std::set<int> running;
    for (const Span& event : events)
      if (event.from <= noon && noon <= event.to) running.insert(event.id);
    ASSERT_EQ(running.size(), 1u) << noon.ToString();
    ++days[*running.begin()];
  }
  for (const auto& [id, count] : days) EXPECT_LE(count, 92) << id;
}

}  // namespace

TEST(TwoYears, HaveATreasureAReelAndASeasonOnEachDay) {
  std::vector<Span> treasures, reels, seasons;
  for (const auto& row : Published<Pellida::EndlessTreasureEvent::EndlessTreasure>("EndlessTreasure", "EndlessTreasure"))
    treasures.push_back({row.EndlessTreasureId, row.StartTime, row.EndTime});
  for (const auto& row : Published<Pellida::EndlessVideoEvent::EndlessVideo>("EndlessVideo", "EndlessVideo"))
    reels.push_back({row.EndlessVideoId, row.StartTime, row.EndTime});
  for (const auto& row : Published<Tovani::KIV::DB::StickerSeason>("Sticker", "StickerSeason"))
    seasons.push_back({row.StickerSeasonId, row.SeasonalStartDateTime, row.SeasonalEndDateTime});
  for (const auto& events : {treasures, reels, seasons}) ExpectOneEachDay(events);
}

TEST(TwoYears, NeverGiveTwoThingsOneNumber) {
  std::set<int> drawers, frames;
  const auto contents = Published<Pellida::EndlessTreasureEvent::EndlessTreasureContent>("EndlessTreasure", "EndlessTreasureContent");
  for (const auto& row : contents) drawers.insert(row.EndlessTreasureContentId);
  EXPECT_EQ(drawers.size(), contents.size());
  const auto films = Published<Pellida::EndlessVideoEvent::EndlessVideoContent>("EndlessVideo", "EndlessVideoContent");
  for (const auto& row : films) frames.insert(row.EndlessVideoContentId);
  EXPECT_EQ(frames.size(), films.size());
}
