#include <set>

#include "events/stickers/StickerTables.h"
#include "tests/events/PublishedEvents.h"

namespace {

constexpr int Days = 730, Months = 24;
const DateTime First = DateTime::Of(2026, 12, 16, 19);

// What has come after what. Nothing comes twice in a row.
class Programme {
 public:
  void Show(DateTime evening, const Ladder& ladder) {
    if (ladder.Id == last_) return;
    ++Count;
    std::vector<RewardData> rewards;
    for (const LadderContent& content : ladder.ContentList) rewards.push_back(content.Reward);
    EXPECT_NE(rewards, rewards_) << ladder.Name << " is the one before it under another name.";
    std::cout << evening.ToString().substr(0, 10) << "  " << ladder.Name << "\n";
    last_ = ladder.Id, rewards_ = rewards;
  }

  int Count = 0;

 private:
  int last_ = 0;
  std::vector<RewardData> rewards_;
};

}  // namespace

using TwoYears = PublishedEvents;

TEST_F(TwoYears, BringASpinABoxAndAReelThatCanBeFinishedEachDayAndACabinetEachMonth) {
  Programme cabinets, reels;
  for (int day = 0; day < Days; ++day) {
    const DateTime evening = First.AddDays(day);
    SCOPED_TRACE(evening.ToString());
    GoTo(evening);
    StartGame();
    ASSERT_TRUE(Service<SpinWheelService>()->CanShowDailyWheelPanel());
    Service<UserDataService>()->AddToSpinWheelCount(SpinWheelService::FreeTier, -1);
    ASSERT_TRUE(box().IsThere());
    ASSERT_GT(box().GetRemainingTime().ticks, 0);
    ASSERT_TRUE(reel());
    ASSERT_LE(openCabinets().size(), 1u);
    for (const auto& cabinet : openCabinets()) cabinets.Show(evening, *cabinet);
    reels.Show(evening, *reel());
    const bool isLastEvening = reel()->TimeLeft() < TimeSpan::FromSeconds(86400);
    Claim(*reel()), WatchFilm(*reel());
    EXPECT_TRUE(!isLastEvening || reel()->NextLevel() == 0) << "A film each evening doesn't lead to its end.";
  }
  EXPECT_EQ(cabinets.Count, Months);
}

TEST(TwoYearsOfStickers, HaveASeasonOnEachDay) {
  for (int day = 0; day < Days; ++day) {
    const DateTime evening = First.AddDays(day);
    const auto tables = Published<StickerTables>("Sticker", "Sticker_VERSION", evening);
    const auto isRunning = [&](const auto& season) {
      return season->SeasonalStartDateTime <= evening && evening <= season->SeasonalEndDateTime;
    };
    ASSERT_EQ(std::ranges::count_if(tables.StickerSeason, isRunning), 1) << evening.ToString();
  }
}

// Next year's rows are this year's with higher numbers.
TEST(TwoYearsOfLadders, NeverGiveTwoThingsOneNumber) {
  const auto expectNumbers = [](const auto& rows, auto id) {
    std::set<int> ids;
    for (const auto& row : rows) ids.insert(row.*id);
    EXPECT_EQ(ids.size(), rows.size());
  };
  using namespace Pellida;
  expectNumbers(Published<EndlessTreasureEvent::EndlessTreasureTables>("EndlessTreasure", "EndlessTreasure_VERSION").EndlessTreasureContent,
                &EndlessTreasureEvent::EndlessTreasureContent::EndlessTreasureContentId);
  expectNumbers(Published<EndlessVideoEvent::EndlessVideoTables>("EndlessVideo", "EndlessVideo_VERSION").EndlessVideoContent,
                &EndlessVideoEvent::EndlessVideoContent::EndlessVideoContentId);
}
