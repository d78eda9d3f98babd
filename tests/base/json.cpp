#include <gtest/gtest.h>

#include <map>

#include "base/Json.h"
#include "base/OrderedMap.h"

namespace {

enum class Level { Easy, Hard = 4 };

struct Prize {
  int Coins = 0;
  std::optional<std::string> Note;
  struct Fields : FieldList<&Prize::Coins, &Prize::Note> {};
};

struct Contest {
  std::int64_t Id = 0;
  std::string Title;
  bool Open = false;
  float Weight = 1;
  ::Level Level{};
  DateTime Ends;
  std::vector<std::shared_ptr<Prize>> Prizes;
  OrderedMap<std::string, double> Scores;
  struct Fields : FieldList<&Contest::Id, &Contest::Title, &Contest::Open, &Contest::Weight, &Contest::Level, &Contest::Ends,
                            &Contest::Prizes, &Contest::Scores> {};
};

}  // namespace

TEST(Json, IsOnlySoDeep) {
  const auto nested = [](std::size_t levels) { return std::string(levels, '[') + "\"[\\\"[\"" + std::string(levels, ']'); };
  EXPECT_EQ(JsonText(nested(400)).Root().ToText(), nested(400));
  EXPECT_FALSE(JsonText(nested(100'000)).Root());
}

// With a look at the others for each member, the first would take hours.
TEST(Json, IsOnlySoWide) {
  const auto members = [](int count) {
    std::string text = "{\"first\":1";
    for (int i = 0; i < count; ++i) text += ",\"" + std::to_string(i) + "\":1";
    return text + "}";
  };
  EXPECT_EQ(JsonText(members(900'000)).Root().Members().size(), 900'001u);
  EXPECT_FALSE(JsonText(members(1'100'000)).Root());
}

TEST(Json, WritesWhatItReads) {
  const std::string text = R"({"Id":5000000000,"Title":"\"Gala\"\n舞會","Open":true,"Weight":0.1,"Level":4,)"
                           R"("Ends":"2023-07-16T00:00:00","Prizes":[{"Coins":5,"Note":null},null,{"Coins":7,"Note":""}],)"
                           R"("Scores":{"b":12.0,"a":1e+30}})";
  JsonText json(text);
  Contest contest;
  ASSERT_TRUE(json.Root().Read(contest));
  EXPECT_EQ(contest.Level, Level::Hard);
  EXPECT_EQ(contest.Ends, DateTime::Of(2023, 7, 16));
  EXPECT_FALSE(contest.Prizes[1]);
  EXPECT_EQ(ToJson(contest), text);
  EXPECT_EQ(json.Root().ToText(), text);
  EXPECT_EQ(ToJson(std::map<std::string, std::vector<int>>{{"x", {1, 2}}, {"y", {}}}), R"({"x":[1,2],"y":[]})");
}

TEST(Json, LeavesAloneWhatIsOfAnotherKind) {
  JsonText json(R"({"Id": "12", "Title": 5, "Open": 1, "Weight": "heavy", "Level": "hard", "Ends": "soon", "Prizes": {}, "Scores": []})");
  Contest contest;
  contest.Prizes.resize(2);
  EXPECT_TRUE(json.Root().Read(contest));
  EXPECT_EQ(contest.Level, Level::Hard);  // by its name
  contest.Level = Level::Easy;
  EXPECT_EQ(ToJson(contest), R"({"Id":0,"Title":"","Open":false,"Weight":1.0,"Level":0,"Ends":"0001-01-01T00:00:00",)"
                             R"("Prizes":[null,null],"Scores":{}})");
  for (const char* text : {"", "{broken", "[1]", "null"}) EXPECT_FALSE(JsonText(text).Root().Read(contest)) << text;
  for (const char* text : {"3000000000", "-1e300", "18446744073709551615", "true"}) {
    int number = 7;
    EXPECT_FALSE(JsonText(text).Root().Read(number)) << text;
    EXPECT_EQ(number, 7);
  }
}

TEST(Json, TellsItsKindsApart) {
  JsonText json(R"([12, 12.0, null, {"z": 1, "a": 2}])");
  EXPECT_EQ(json.Root().At(0).Kind(), JsonKind::Whole);
  EXPECT_EQ(json.Root().At(1).Kind(), JsonKind::Real);
  EXPECT_EQ(json.Root().At(2).Kind(), JsonKind::Null);
  EXPECT_EQ(json.Root()["x"].Kind(), JsonKind::Nothing);
  EXPECT_EQ(json.Root().At(3).Members().at(0).first, "z");
  EXPECT_EQ(ToJson(std::string("bad \xff")), "\"bad \xEF\xBF\xBD\"");
}
