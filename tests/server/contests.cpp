#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "base/io/WholeFile.h"
#include "data/sqlite/SQLiteConnection.h"
#include "data/stored/ContestLook.h"
#include "data/stored/Product.h"
#include "messages/Cloud.h"
#include "messages/Contests.h"
#include "messages/PhotoText.h"
#include "server/contests/ContestCalendar.h"
#include "tests/server/ServerTest.h"

using Tovani::KIV::DB::ContestRequirement;
using Tovani::KIV::DB::Stored::Contest, Tovani::KIV::DB::Stored::ContestLook, Tovani::KIV::DB::Stored::Product;

namespace {

// A catalogue with one contest of each type, and twelve looks for each. One guest enters only the daily one.
void WriteTemplates(const std::filesystem::path& file, const std::string& title) {
  std::filesystem::create_directories(file.parent_path());
  SQLite::SQLiteConnection tables(file.string());
  tables.CreateTable<Contest>();
  tables.CreateTable<ContestRequirement>();
  tables.CreateTable<ContestLook>();
  for (int id = 1; const auto type : {Contest::DailyContest, Contest::FashionContest, Contest::MakeupContest}) {
    Contest contest;
    contest.ContestId = id, contest.ContestType = std::string(type), contest.Title = title;
    tables.Insert(contest);
    ContestRequirement requirement;
    requirement.ContestRequirementId = id, requirement.ContestId = id, requirement.ColorId = 7;
    tables.Insert(requirement);
    for (int number = 0; number < 12; ++number) {
      ContestLook look;
      look.ContestLookId = id * 100 + number, look.ContestId = id, look.Guest = number + id, look.Outfit = "[12,57]";
      tables.Insert(look);
    }
    ++id;
  }
}

class ContestServer : public ServerTest {
 protected:
  ContestServer() {
    WriteTemplates(settings.Content / "appdb/1/en/contests.db", "Rain");
    WriteTemplates(settings.Content / "appdb/1/CN/contests.db", "雨");
    Restart(settings);
  }
  void Restart(ServerSettings changed) {
    ServerTest::Restart(std::move(changed));
    SignIn();
  }

  template <class Request>
  std::vector<int> Numbers(const Request& request) {
    std::vector<int> numbers;
    for (const Contest& contest : Ask<std::vector<Contest>>(request)) numbers.push_back(contest.ContestId);
    return numbers;
  }
  int Open() { return Numbers(ActiveContestsRequest()).at(0); }

  // A look that can be told from others by what the photo shows.
  SubmitContestRequest Look(const std::string& player, int record = 0, const std::string& shown = "her") {
    const std::string jpeg = "\xFF\xD8\xFF" + shown;
    return {Open(), player, "Ann", record, R"({"EquippedProducts":[12,57]})",
            ToPhotoText({reinterpret_cast<const std::uint8_t*>(jpeg.data()), jpeg.size()})};
  }
};

// The brief is pink. There are elegant pink clothes, others in a style and colour of their own, and guests who wear some of each.
class Jurors : public ContestServer {
 protected:
  static constexpr int Elegant = 1, Pink = 7, Beauty = 2;

  Jurors() {
    SQLite::SQLiteConnection tables((settings.Content / "appdb/1/app.db").string());
    tables.CreateTable<Product>();
    for (int id = 1; const int category : {17, 1, 5, 21, 40, 6}) {
      AddProduct(tables, id, category, Elegant, Pink);
      AddProduct(tables, id + 10, category, id + 1, id);
      ++id;
    }
    SQLite::SQLiteConnection looks((settings.Content / "appdb/1/en/contests.db").string());
    looks.Execute("update contest_look set outfit = '[1,2,3,14,15]'");
    Restart(settings);
  }
  static void AddProduct(SQLite::SQLiteConnection& tables, int id, int category, int feature, int color) {
    Product product;
    product.ProductId = id, product.CategoryId = category, product.MetaCategoryId = category == 17 || category == 40 ? Beauty : 1;
    product.FeatureTags = Format("<{0}>", feature), product.ColorTags = Format("<{0}>", color);
    tables.Insert(product);
  }
  int Enter(const std::string& player, const std::vector<int>& outfit, int record = 0) {
    SubmitContestRequest look = Look(player, record);
    look.meta = ToJson(ContestEntityEquipmentMeta{outfit});
    const auto reply = Ask<SubmitContestReply>(look);
    EXPECT_EQ(reply.success, "1");
    return reply.data.server_record_id;
  }
  // As if the contest ended now.
  std::vector<int> Ranks(const std::vector<std::string>& players) {
    const int contest = Open();
    auto ended = settings;
    ended.ContestMinutes = 0;
    Restart(ended);
    std::vector<int> ranks;
    for (const auto& player : players) {
      const auto record = Ask<ContestEntityInfo>(ContestRecordRequest{contest, player});
      ranks.push_back(ParseInt(record.rank).value_or(0));
    }
    Restart(settings);
    return ranks;
  }

  const std::vector<int> careful{1, 2, 3, 4, 5, 6}, careless{1, 12, 13};
};

}  // namespace

TEST_F(ContestServer, AlwaysHasContestsOfEachKind) {
  const ContestTemplates templates(settings.Content / "appdb/1");
  std::map<int, DateTime> ends;
  for (int hour = 0; hour < 24 * 30; ++hour) {
    const DateTime now = DateTime::Of(2026, 2, 1).AddHours(hour);
    const ContestCalendar calendar(templates.In("en"), now, now);
    std::set<std::string> open;
    std::map<ContestStatus, int> count;
    for (int number = ContestCalendar::First; number <= calendar.Last(); ++number) {
      const auto running = calendar.Find(number);
      ASSERT_TRUE(running);
      ++count[running->Status];
      if (running->Status == ContestStatus::SUBMIT) open.insert(*running->Contest.ContestType);
      EXPECT_EQ(ends.emplace(number, running->Contest.SubmitEndTime).first->second, running->Contest.SubmitEndTime);
    }
    ASSERT_EQ(open, (std::set<std::string>{"Daily", "Fashion", "Makeup"})) << now.ToString();
    ASSERT_GT(count[ContestStatus::NONE], 0) << now.ToString();
    ASSERT_GT(count[ContestStatus::FIRST_ROUND] + count[ContestStatus::FINAL_ROUND], 0) << now.ToString();
    ASSERT_GT(count[ContestStatus::FINISHED], 0) << now.ToString();
  }
}

TEST(ContestCalendar, BeginsWithTheFirstOfEachKind) {
  constexpr int Each = 20;
  ContestTemplates::OfType templates;
  for (const auto type : {Contest::DailyContest, Contest::FashionContest, Contest::MakeupContest})
    for (int id = 1; id <= Each; ++id) {
      auto& contest = templates[std::string(type)].emplace_back().Contest;
      contest.ContestId = id, contest.ContestType = std::string(type);
    }
  for (int day = 10; day < 13; ++day) {  // whichever kind opens then
    const DateTime first = DateTime::Of(2026, 5, day).AddHours(20);
    std::map<std::string, std::vector<int>> seen;
    const ContestCalendar later(templates, first.AddDays(25), first);
    for (int number = ContestCalendar::First; number <= later.Last(); ++number)
      if (const auto one = later.Find(number); one->Contest.SubmitEndTime > first)
        if (auto& ids = seen[*one->Contest.ContestType]; std::ssize(ids) < Each) ids.push_back(ParseInt(*one->Contest.rerunId).value());
    for (const auto& [type, ids] : seen) {
      EXPECT_EQ(ids.front(), 1) << type << day;
      EXPECT_TRUE(std::ranges::is_sorted(ids)) << type << day;
    }
    EXPECT_EQ(seen.size(), 3u);
  }
}

// Whoever dresses over midnight is judged by the brief that she has read.
TEST_F(ContestServer, KeepsEachContestWhatItIs) {
  Contest other;
  other.ContestId = 4, other.ContestType = std::string(Contest::DailyContest), other.Title = "Snow";
  SQLite::SQLiteConnection((settings.Content / "appdb/1/en/contests.db").string()).Insert(other);
  Restart(settings);
  const auto title = [this] {
    for (const Contest& contest : Ask<std::vector<Contest>>(ActiveContestsRequest()))
      if (contest.ContestType == Contest::DailyContest) return contest.Title;
    return std::optional<std::string>();
  };
  EXPECT_EQ(title(), "Rain");

  SQLite::SQLiteConnection memory((settings.Folder / "server.db").string());
  const DateTime yesterday = DateTime::Now().AddDays(-1);
  memory.Execute("insert into contest_entries (record_id, contest_id, entered) values (1, 135, ?)", yesterday);  // by a wrong clock
  EXPECT_EQ(title(), "Rain");
  memory.Execute("update contests_began set began = ?", yesterday);  // a day later, and nobody has entered yet
  EXPECT_EQ(title(), "Snow");
}

TEST_F(ContestServer, TellsContestsByWhereTheyStand) {
  const auto open = Ask<std::vector<Contest>>(ActiveContestsRequest(), "CN");
  ASSERT_FALSE(open.empty());
  EXPECT_EQ(open[0].Title, "雨");
  EXPECT_GT(open[0].SubmitEndTime, DateTime::Now());
  EXPECT_EQ(Send(ActiveContestsRequest()).Body.find("\":null"), std::string::npos);

  const auto finished = Numbers(FinishedContestsRequest{0, 3}), next = Numbers(FinishedContestsRequest{3, 3});
  ASSERT_EQ(finished.size(), 3u);
  EXPECT_GT(finished[2], next[0]);
  const int coming = Numbers(UpcomingContestsRequest()).at(0), voted = Numbers(VotingContestsRequest()).at(0);
  const std::string ids = ToJson(std::vector{open[0].ContestId, finished[0], voted, 9999999});
  EXPECT_THAT(Numbers(SubmittedContestsRequest{ids}), testing::ElementsAre(open[0].ContestId, finished[0], voted));
  EXPECT_THAT(Numbers(ContestsByStatusRequest{ids, int(ContestStatus::FINISHED)}), testing::ElementsAre(finished[0]));

  EXPECT_EQ(Ask<Contest>(ContestRequest{coming}).ContestId, coming);
  EXPECT_EQ(Send(ContestRequest{9999999}).Body, "null");
  const auto rows = Ask<std::vector<ContestRequirement>>(ContestRequirementsRequest{coming});
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(rows[0].ContestId, coming);
  EXPECT_EQ(rows[0].ColorId, 7);
}

TEST_F(ContestServer, CountsALookOnceHoweverOftenItIsSent) {
  server->Faults().Set(Fault::Cut, 1, "actionSubmitContest");
  Send(Look("abcdef"));
  const auto entered = Ask<SubmitContestReply>(Look("abcdef"));
  EXPECT_EQ(entered.success, "1");
  EXPECT_EQ(entered.data.submitted_count, 1);
  EXPECT_THAT(entered.data.meta.EquippedProducts, testing::ElementsAre(12, 57));
  const int record = entered.data.server_record_id;

  for (int times = 0; times < 2; ++times) {
    const auto changed = Ask<SubmitContestReply>(Look("abcdef", record, "her new hat")).data;
    EXPECT_EQ(changed.server_record_id, record);
    EXPECT_EQ(changed.submitted_count, 2);
    EXPECT_EQ(Get("kiv/source/" + changed.submitted_path).Body, "\xFF\xD8\xFFher new hat");
  }
  EXPECT_NE(Ask<SubmitContestReply>(Look("ghijkl")).data.server_record_id, record);

  const auto info = Ask<ContestEntityInfo>(ContestRecordRequest{Open(), "abcdef"});
  EXPECT_EQ(info.record_id, record);
  EXPECT_EQ(info.rank, "");
  EXPECT_EQ(Send(ContestRecordRequest{Open(), "somebody"}).Body, "null");
}

TEST_F(ContestServer, KeepsTheLaterLookWhenAnEarlierOneIsDelayed) {
  SubmitContestRequest first = Look("abcdef", 0, "her old hat"), second = Look("abcdef", 0, "her new hat");
  first.taken = "2026-03-01T10:00:00Z", second.taken = "2026-03-01T10:00:05Z";
  const std::string photo = Ask<SubmitContestReply>(second).data.submitted_path;
  EXPECT_EQ(Ask<SubmitContestReply>(first).success, "1");
  EXPECT_EQ(Get("kiv/source/" + photo).Body, "\xFF\xD8\xFFher new hat");
}

TEST_F(ContestServer, TakesLooksAfterAClockThatRanAheadWasSetRight) {
  SubmitContestRequest ahead = Look("abcdef", 0, "her old hat"), right = Look("abcdef", 0, "her new hat");
  ahead.taken = DateTime::Now().AddHours(8).ToIso(), right.taken = DateTime::Now().ToIso();
  Ask<SubmitContestReply>(ahead);
  EXPECT_EQ(Get("kiv/source/" + Ask<SubmitContestReply>(right).data.submitted_path).Body, "\xFF\xD8\xFFher new hat");
}

TEST_F(ContestServer, TakesNoLookThatItCannotUse) {
  using Sent = SubmitContestRequest;
  for (const auto spoil : {+[](Sent& look) { look.image_data = "LzlqLw"; }, +[](Sent& look) { look.meta = "[12"; },
                           +[](Sent& look) { look.device_id = ""; }, +[](Sent& look) { look.contest_id = 135; },
                           +[](Sent& look) { look.contest_id = 9999999; }}) {
    Sent look = Look("abcdef");
    spoil(look);
    EXPECT_EQ(Ask<SubmitContestReply>(look).success, "0");
  }
  Ask<SubmitContestReply>(Look("abcdef"));
  SignInElsewhere();
  EXPECT_EQ(Send(Look("abcdef")).Status, 403);
}

TEST_F(ContestServer, EndsContestsEarlyAndGivesARankWhenToldTo) {
  auto early = settings;
  early.ContestMinutes = 0, early.Rank = 3;
  Restart(early);
  const SubmitContestRequest look = Look("abcdef");
  const auto entered = Ask<SubmitContestReply>(look).data;
  const std::string ids = ToJson(std::vector{look.contest_id});
  EXPECT_THAT(Numbers(ContestsByStatusRequest{ids, int(ContestStatus::FINISHED)}), testing::ElementsAre(look.contest_id));
  EXPECT_THAT(Numbers(ActiveContestsRequest()), testing::Not(testing::Contains(look.contest_id)));

  const auto result = Ask<ContestEntityInfo>(ContestRecordRequest{look.contest_id, "abcdef"});
  EXPECT_EQ(result.rank, "3");
  EXPECT_GT(result.total_user_count, 1000);
  const auto best = Ask<std::vector<ContestEntityInfo>>(TopTenRequest{look.contest_id});
  ASSERT_EQ(best.size(), 10u);
  for (std::size_t i = 0; i < best.size(); ++i) EXPECT_EQ(best[i].rank, std::to_string(i + 1));
  EXPECT_EQ(best[2].user_id, "abcdef");

  SubmitContestRequest late = look;
  late.record_id = entered.server_record_id;
  EXPECT_EQ(Ask<SubmitContestReply>(late).success, "0");  // she knows her result
  late.record_id = 0, late.device_id = "ghijkl";
  EXPECT_EQ(Ask<SubmitContestReply>(late).success, "1");  // she was still dressing
}

TEST_F(Jurors, PreferACarefulLookNineTimesInTen) {
  std::vector<std::string> players;
  for (int i = 0; i < 40; ++i) Enter(players.emplace_back(Format("player{0}", i)), i % 2 ? careless : careful);
  const auto ranks = Ranks(players);
  int better = 0, won = 0;
  for (std::size_t i = 0; i < ranks.size(); i += 2) {
    for (std::size_t other = 1; other < ranks.size(); other += 2) better += ranks[i] < ranks[other];
    won += ranks[i] <= 20;  // before all guests
  }
  EXPECT_GE(better, 360);
  EXPECT_GT(won, 0);
  EXPECT_LT(won, 20);
}

TEST_F(Jurors, RankASecondBetterLookHigher) {
  const int record = Enter("ann", careless), before = Ranks({"ann"})[0];
  Enter("ann", careful, record);
  EXPECT_LT(Ranks({"ann"})[0], before);
}

TEST_F(ContestServer, KnowsItsPlayersAsTheResultsShowThem) {
  std::map<std::string, std::map<std::string, int>> best;  // of each player, by the record's names
  std::vector<int> all, some;
  while (!(some = Numbers(FinishedContestsRequest{int(all.size()), 100})).empty()) all.insert(all.end(), some.begin(), some.end());
  for (const int contest : all)
    for (const auto& entry : Ask<std::vector<ContestEntityInfo>>(TopTenRequest{contest})) {
      const int rank = ParseInt(entry.rank).value();
      const char* const ofKind = entry.IsMakeupContest() ? "BestMakeupChallengeRanking" : "BestFashionChallengeRanking";
      for (const char* kind : {"BestChallengeScore", ofKind}) {
        const auto known = best[entry.user_id].emplace(kind, rank).first;
        known->second = std::min(known->second, rank);
      }
    }
  ASSERT_FALSE(best.empty());
  for (const auto& [player, ranks] : best) {
    const HttpReply profile = Get("game/actionReadCloud", {{"Authorization", token}, {"player_id", player}});
    for (const auto& [kind, rank] : ranks) {
      int shown = 0;
      EXPECT_TRUE(JsonText(profile.Body).Root()[kind].Read(shown));
      EXPECT_EQ(shown, rank) << player << "'s " << kind;
    }
    EXPECT_EQ(Text(profile, "Icon"), server->Url() + "kiv/gue/" + player + "/profile_picture/user_icon.jpg");
  }
}

TEST_F(ContestServer, CountsOneVoteForEachPair) {
  const int contest = Numbers(VotingContestsRequest()).at(0);
  const auto pair = Ask<VoteOptionsReply>(VoteOptionsRequest{contest});
  ASSERT_TRUE(pair.vote1 && pair.vote2);
  EXPECT_NE(pair.vote1->recordId, pair.vote2->recordId);
  EXPECT_NE(pair.vote1->userDeviceId, pair.vote2->userDeviceId);
  EXPECT_NE(pair.vote1->image_path.find('/'), std::string::npos);

  EXPECT_EQ(Text(Send(CloudReadRequest{pair.vote1->userDeviceId}), "DisplayName"), pair.vote1->userName);

  const VoteRequest vote{contest, "abcdef", pair.vote1->recordId, pair.vote2->recordId};
  const auto first = Ask<VoteReply>(vote), again = Ask<VoteReply>(vote);
  EXPECT_EQ(first.winner.record_id, ToText(vote.winner));
  EXPECT_EQ(first.winner.ratio, again.winner.ratio);
  EXPECT_EQ(Send(VoteRequest{contest, "abcdef", vote.winner, 77}).Status, 400);
}

// By chance alone, the same two would be back among so many with near certainty.
TEST_F(ContestServer, AsksAboutAPairOnce) {
  const int contest = Numbers(VotingContestsRequest()).at(0);
  const auto ask = [&] {
    const auto pair = Ask<VoteOptionsReply>(VoteOptionsRequest{contest});
    return std::minmax({pair.vote1->recordId, pair.vote2->recordId});
  };
  const auto judged = ask();
  Ask<VoteReply>(VoteRequest{contest, "abcdef", judged.first, judged.second});
  for (int time = 0; time < 300; ++time) ASSERT_NE(ask(), judged) << time;
}

// Neither a name that a game makes up nor a second machine brings her another one.
TEST_F(ContestServer, CountsVotesByAccount) {
  const int contest = Numbers(VotingContestsRequest()).at(0);
  const auto pair = Ask<VoteOptionsReply>(VoteOptionsRequest{contest});
  const auto likes = [&](const std::string& player) {
    const auto told = Ask<VoteReply>(VoteRequest{contest, player, pair.vote1->recordId, pair.vote2->recordId});
    return 100 - ParseInt(told.winner.ratio).value();
  };
  const int asGuest = likes("abcdef");
  EXPECT_EQ(likes("ghijkl"), asGuest);

  Account(AccountActions::EnterAsGuest);
  const std::string id = Account(AccountActions::Link).user->UserId;
  EXPECT_EQ(likes(id), asGuest + 1) << "Somebody else may have been the guest.";
  SignInElsewhere();
  Account(AccountActions::SignIn);
  EXPECT_EQ(likes(id), asGuest + 1);
  Account(AccountActions::SignOut);
  EXPECT_EQ(likes("mnopqr"), asGuest + 2);
}

TEST_F(ContestServer, ServesSixtyFourPlayersAtOnce) {
  constexpr int Players = 64;
  std::vector<std::shared_ptr<HttpRequest>> requests;
  int answered = 0;
  SubmitContestRequest look = Look("");
  for (int player = 0; player < Players; ++player) {
    look.device_id = "player-" + std::to_string(player);
    auto request = client.Make(HttpMethod::Post, server->Url() + "game/actionSubmitContest", [&](const auto&) { ++answered; });
    request->Headers = {{"Authorization", token}};
    request->Body = ToJson(ArgumentsOf(look));
    request->Send();
    requests.push_back(std::move(request));
  }
  ASSERT_TRUE(work.RunUntil([&] { return answered == Players; }));
  std::set<int> records;
  for (const auto& request : requests) {
    SubmitContestReply reply;
    JsonText(request->Reply().Body).Root().Read(reply);
    EXPECT_EQ(reply.success, "1") << request->Reply().Body;
    records.insert(reply.data.server_record_id);
  }
  EXPECT_EQ(records.size(), std::size_t(Players));
}
