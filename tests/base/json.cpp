#include <gtest/gtest.h>

#include "base/Json.h"

struct Prize { int Coins = 0; std::optional<std::string> Note; struct Fields : FieldList<&Prize::Coins, &Prize::Note> {}; };
struct Contest {
  std::int64_t Id = 0; std::string Title; bool Open = false; float Weight = 1; std::vector<Prize> Prizes;
  struct Fields : FieldList<&Contest::Id, &Contest::Title, &Contest::Open, &Contest::Weight, &Contest::Prizes> {};
};

TEST(Json, RecordsAreReadThroughTheirFields) {
  JsonText text(R"({"Id": 12, "Title": "Gala", "Open": true, "Weight": "heavy", "Prizes": [{"Coins": 5}, {"Coins": 7, "Note": ""}]})");
  Contest contest;
  EXPECT_TRUE(text.Root().Read(contest) && contest.Id == 12 && contest.Title == "Gala" && contest.Open && contest.Weight == 1);
  EXPECT_TRUE(contest.Prizes.size() == 2 && !contest.Prizes[0].Note && contest.Prizes[1].Note == "" && contest.Prizes[1].Coins == 7);
  EXPECT_TRUE(!JsonText("{broken").Root().Read(contest));
}
