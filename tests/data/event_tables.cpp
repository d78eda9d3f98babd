/*
 * Writes small CSV tables, publishes them for one event and compares the resulting JSON files as
 * exact text. Besides the data files, the publisher makes one file of texts per language in a
 * folder of its own. The fixture sets the global ProjectData folder for the importers and collects
 * logged errors, which tell a faulty row from one that was merely not marked for import.
 */
#include <gmock/gmock.h>

#include "base/Log.h"
#include "engine/files/Folders.h"
#include "events/fund/GrowthFundTables.h"
#include "tests/TemporaryFolder.h"
#include "tools/events/EventPublisher.h"
#include "tools/events/RowImporters.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class EventTables : public testing::Test {
 protected:
  EventTables() { Folders::Instance().ProjectData = folder; }
  ~EventTables() override { Folders::Instance().ProjectData.clear(); }

  void Write(const std::string& table, const std::string& lines) const { WriteWholeFile(folder / ("KIV " + table + ".csv"), lines); }
  // A file that was not written reads as empty text, so the comparison fails instead of the test
  // breaking off.
  std::string Published(const std::string& file) const { return ReadWholeFile(folder / "files" / (file + ".json")).value_or(""); }

  TemporaryFolder folder;
  std::vector<std::string> errors;
  // Declared after errors, because members are destroyed in reverse order and the hook writes to
  // that list.
  const LogHook hook{[this](LogType type, std::string_view text) { if (type == LogType::Error) errors.emplace_back(text); }};
};

}  // namespace

TEST_F(EventTables, BecomeTheFilesThatTheGameFetches) {
  Write("Balancing - EndlessVideoConfig", "Import,EndlessVideoConfigId,Key,Value\n");
  Write("Balancing - EndlessVideo",
        "Import,EndlessVideoId,TreasureName,StartTime,EndTime\ny,7,Matinee,,2027-06-30T12:00:00\nN,8,Never,,\n");
  // Row 1 shows the lenient cells: level 3.7 is cut to 3, Yes is true and #N/A becomes 0. Row 2 is
  // left out with two errors for its level, and row 3, without a mark, is left out silently.
  Write("Balancing - EndlessVideoContent", "Import,EndlessVideoContentId,EndlessVideoId,Level,Order,RequireVideo,RewardTypeId,Value\n"
                                           "Y,1,7,3.7,1,Yes,1,#N/A\nY,2,7,abc,1,,1,50\n,3,7,1,1,,1,50\nY,4,7,4,1,No,4,905\n");
  // The part of a header after the first hyphen is the language and names the folder, so
  // Name-zh-TW goes to zh-TW as Name.
  Write("Localization - EndlessVideo", "Import,EndlessVideoId,Name-en,Name-zh-TW,Name-CN,Description-en\nY,7,Matinee,日場,日场,Early\n");
  EventPublisher(folder / "files", "EndlessVideo").Publish<Pellida::EndlessVideoEvent::EndlessVideoTables>();
  EXPECT_EQ(Published("EndlessVideoConfig"), "[]");
  // The empty start time is published as the earliest date.
  EXPECT_EQ(Published("EndlessVideo"),
            R"([{"EndlessVideoId":7,"TreasureName":"Matinee","StartTime":"0001-01-01T00:00:00","EndTime":"2027-06-30T12:00:00"}])");
  EXPECT_EQ(Published("EndlessVideoContent"),
            R"([{"EndlessVideoContentId":1,"EndlessVideoId":7,"Level":3,"Order":1,"RequireVideo":true,"RewardTypeId":1,"Value":0},)"
            R"({"EndlessVideoContentId":4,"EndlessVideoId":7,"Level":4,"Order":1,"RequireVideo":false,"RewardTypeId":4,"Value":905}])");
  EXPECT_THAT(errors, ElementsAre("EndlessVideoContent: 2", HasSubstr("column Level")));
  EXPECT_EQ(Published("en/language.db"), R"([{"EndlessVideoId":7,"Name":"Matinee","Description":"Early"}])");
  EXPECT_THAT(Published("zh-TW/language.db"), HasSubstr("日場"));
  EXPECT_THAT(Published("CN/language.db"), HasSubstr("日场"));
}

TEST_F(EventTables, NameWhatTheFundPays) {
  Write("Balancing - GrowthFundTier", "Import,TierLevel,isFree,Price,SKU\nY,1,TRUE,0,\nY,2,FALSE,4.99,fund_4.99\nY,3,FALSE,,fund_9.99\n");
  // A reward type may be a name or a number: "gem" becomes 2 and "3" stays 3, but "Gems" and 30
  // are refused.
  Write("Balancing - GrowthFundReward", "Import,TierLevel,UnlockLevel,RewardType,RewardAmount\nY,1,2,gem,5\nY,1,3,3,1\n"
                                        "Y,1,4,Gems,5\nY,1,5,30,5\n");
  EventPublisher(folder / "files", "GrowthFund").Publish<GrowthFundTables>();
  EXPECT_EQ(Published("GrowthFundTier"), R"([{"TierLevel":1,"isFree":true,"Price":0.0,"SKU":""},)"
                                         R"({"TierLevel":2,"isFree":false,"Price":4.99,"SKU":"fund_4.99"}])");
  EXPECT_EQ(Published("GrowthFundRewards"), R"([{"TierLevel":1,"UnlockLevel":2,"RewardAmount":5,"RewardType":2,"RewardState":0},)"
                                            R"({"TierLevel":1,"UnlockLevel":3,"RewardAmount":1,"RewardType":3,"RewardState":0}])");
  // Two errors for each of three bad rows: tier 3 without a price and the last two rewards.
  EXPECT_EQ(errors.size(), 6u);
}
