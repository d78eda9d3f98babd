#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "base/DateTime.h"
#include "base/Format.h"
#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "data/sqlite/SQLiteConnection.h"
#include "data/stored/Contest.h"
#include "messages/Battles.h"
#include "messages/Cloud.h"
#include "messages/Form.h"
#include "messages/Support.h"
#include "server/KeptTables.h"
#include "server/Tables.h"
#include "tests/server/ServerTest.h"

namespace {

class PlayersOfServer : public ServerTest {
 protected:
  int Rename(const std::string& id = "abcdef") { return Send(UserNameRequest{"Ann", id}).Status; }
  AccountReply ChangePassword(const std::string& password, const std::string& code) {
    return Account(AccountActions::ChangePassword, password, code);
  }
  std::string CodeFromLetter() {
    EXPECT_EQ(Account(AccountActions::SendCode).error, "");
    const auto letter = ReadWholeFile(std::filesystem::directory_iterator(settings.Folder / "letters")->path()).value_or("");
    return letter.substr(letter.find("password: ") + 10, 10);
  }
};

constexpr auto OwnerOnly = std::filesystem::perms::owner_read | std::filesystem::perms::owner_write;

}  // namespace

TEST_F(ServerTest, TellsTheTimeWithEveryAnswer) {
  for (const char* path : {"game/time", "nowhere"}) {
    const HttpReply reply = Get(path);
    EXPECT_FALSE(reply.Body.empty());
    ASSERT_TRUE(reply.Header("date"));
    const auto told = DateTime::Parse(*reply.Header("date"));
    ASSERT_TRUE(told);
    EXPECT_LT(std::abs((DateTime::Now() - *told).TotalSeconds()), 5);
  }
}

TEST_F(ServerTest, SignsInAndKnowsTheTokenAfterARestart) {
  EXPECT_EQ(Send(SignInRequest{"ann", "wrong"}).Status, 401);
  EXPECT_EQ(SignIn().size(), 64u);
  EXPECT_EQ(ReadWholeFile(settings.Folder / "server.db")->find(token), std::string::npos);

  Restart(settings);
  const UserNameRequest rename{"O'Hara \xC3\xA9", "abcdef"};
  EXPECT_EQ(Ask<UserNameReply>(rename).success, "1");
  token = "1";
  EXPECT_EQ(Send(rename).Status, 401);
}

TEST_F(ServerTest, RefusesEverySignInWithoutAPassword) {
  Restart({.Folder = folder / "open"});
  EXPECT_EQ(Send(SignInRequest()).Status, 401);
}

TEST_F(ServerTest, SendsFilesThatChanged) {
  WriteWholeFile(settings.Content / "appdb/1/app.db", std::string("one\0two", 7));
  WriteWholeFile(settings.Folder / "cloud/language.db", "words");
  const HttpReply first = Get("kiv/source/appdb//1/app.db");
  EXPECT_EQ(first.Body, std::string("one\0two", 7));
  EXPECT_EQ(Get("cloud/language.db").Body, "words");

  const std::string written = *first.Header("last-modified");
  const auto ask = [&](DateTime known) { return Get("kiv/source/appdb/1/app.db", {{"If-Modified-Since", known.ToHttp()}}); };
  const HttpReply same = ask(*DateTime::Parse(written));
  EXPECT_EQ(same.Status, 304);
  EXPECT_TRUE(same.IsSuccess());
  EXPECT_TRUE(same.Body.empty());
  EXPECT_EQ(ask(DateTime::Parse(written)->AddSeconds(-1)).Status, 200);
}

TEST_F(ServerTest, NeverLeavesItsFolders) {
  WriteWholeFile(settings.Content / "inside", "public");
  WriteWholeFile(folder / "secret", "private");
  for (const char* path : {"..%2Fsecret", "x/..%2F..%2Fsecret", "..%5Csecret", "%2E%2E/secret", "", ".", "missing", "inside/x"})
    EXPECT_EQ(Get(std::string("kiv/source/") + path).Status, 404) << path;
  EXPECT_EQ(Get("kiv/state/server.db").Status, 404);
}

TEST_F(ServerTest, TakesPicturesOfPlayers) {
  SignIn();
  // Base64 of "/9j/" twice: the first three bytes of a JPEG.
  const auto reply = Ask<ProfilePictureReply>(ProfilePictureRequest{"abcdef", "LzlqLw=="});
  EXPECT_EQ(reply.success, "1");
  EXPECT_EQ(reply.data, server->Url() + "kiv/abc/abcdef/profile_picture/user_icon.jpg");
  EXPECT_EQ(Get("kiv/abc/abcdef/profile_picture/user_icon.jpg").Body, "\xFF\xD8\xFF");
  for (const ProfilePictureRequest& wrong : {ProfilePictureRequest{"../../x", "LzlqLw=="}, {"ab", "LzlqLw=="}, {"abcdef", "LzlqLw"},
                                             {"abcdef", "eHh4"}, {"abcdef", ""}})
    EXPECT_EQ(Ask<ProfilePictureReply>(wrong).success, "0") << wrong.device_id << wrong.image_data;
}

TEST_F(ServerTest, GivesItsOwnPlayersFaces) {
  std::filesystem::create_directories(settings.Content / "Images/Guests");
  WriteWholeFile(settings.Content / "Images/Guests/5.jpg", std::string("a face"));
  EXPECT_EQ(Get("kiv/gue/guest-5/profile_picture/user_icon.jpg").Body, "a face");
}

TEST_F(PlayersOfServer, ChangeNothingOfOthersAndSeeOnlyTheirProfiles) {
  SignIn();
  EXPECT_EQ(Rename(), 200);
  const std::string hers = SignIn();
  EXPECT_EQ(Rename(), 200);
  SignInElsewhere();
  EXPECT_EQ(Rename(), 403);
  EXPECT_EQ(Send(ProfilePictureRequest{"abcdef", "LzlqLw=="}).Status, 403);

  Send(CloudUpdateRequest{"bobbob", R"({"Coin": 5})", "her game", 1000});  // under the name of her game
  const std::string his = std::exchange(token, hers);
  token = his;
  EXPECT_EQ(Send(CloudReadRequest{"newcomer"}).Body, "null");
  token = hers;
  EXPECT_EQ(Rename("newcomer"), 200) << "He has only looked.";
  Send(CloudUpdateRequest{"abcdef", R"({"Coin": "5", "UserLevel": "7"})", "her game", 1});  // as the game sends numbers
  EXPECT_EQ(Send(CloudReadRequest{"abcdef"}).Body, R"({"Coin":"5","UserLevel":"7"})");
  token = his;
  EXPECT_EQ(Send(CloudReadRequest{"abcdef"}).Body, R"({"UserLevel":"7"})");
}

// A short change would fill the disk, and its answer the memory.
TEST_F(PlayersOfServer, KeepRecordsThatAreAsLargeAsWhatTheySend) {
  SignIn();
  int sent = 0;
  const auto store = [&](const std::string& changes) { return Send(CloudUpdateRequest{"abcdef", changes, "her game", ++sent}).Status; };
  const std::string longKey = "\"" + std::string(1000, 'k') + "\": 1";
  EXPECT_EQ(store("{" + longKey + "}"), 400);
  EXPECT_EQ(store("{\"Settings\": {" + longKey + "}}"), 400);
  std::string gaps;
  for (int i = 0; i < 1000; ++i) gaps += (i ? ", \"" : "\"") + std::to_string(i) + "th\": {\"1000\": 1}";
  EXPECT_EQ(store("{" + gaps + "}"), 200);
  EXPECT_LT(Send(CloudReadRequest{"abcdef"}).Body.size(), 1'000'000u);
}

// Its answer would take all memory. At the end there is still room for her purse, and for whoever throws something away.
TEST(CloudTreeTest, ALargeRecordTakesNothingMoreThanItHasRoomFor) {
  SQLite::SQLiteConnection memory(":memory:");
  CreateTables(memory);
  const auto set = [&](const std::string& path, const std::string& text) {
    return UpdateCloud(memory, "abcdef", JsonText(ToJson(std::map<std::string, std::string>{{path, text}})).Root());
  };
  const std::string letter(12 << 20, 'x');
  EXPECT_TRUE(set("Letters/0", letter) && set("Letters/1", letter) && set("Coin", "500"));
  EXPECT_FALSE(set("Letters/2", letter));
  EXPECT_TRUE(set("Coin", "700") && set("Letters/0", "") && set("Letters/2", letter));
}

// Signed in there with her password, she plays on from a second machine.
TEST_F(PlayersOfServer, SpeakFromEachMachineThatHasThemSignedIn) {
  const std::string first = SignIn();
  Account(AccountActions::EnterAsGuest);
  const auto told = Account(AccountActions::Link);
  ASSERT_TRUE(told.user) << told.error;
  const std::string id = told.user->UserId;
  EXPECT_EQ(Rename(id), 200);
  Send(CloudUpdateRequest{id, R"({"Coin": "5"})", "her game", 1});
  const auto hasPurse = [&] { return !Text(Send(CloudReadRequest{id}), "Coin").empty(); };  // else the game would begin with an empty one

  SignInElsewhere();
  EXPECT_EQ(Rename(id), 403);
  EXPECT_FALSE(hasPurse());
  Account(AccountActions::SignIn);
  EXPECT_EQ(Rename(id), 200);
  EXPECT_TRUE(hasPurse());

  EXPECT_EQ(ChangePassword("new one", CodeFromLetter()).error, "");
  EXPECT_EQ(Rename(id), 200);
  EXPECT_TRUE(hasPurse());
  token = first;
  EXPECT_EQ(Rename(id), 403) << "Somebody may know the old password there.";
  EXPECT_EQ(Send(CloudUpdateRequest{id, R"({"Coin": 5})", "her game", 1}).Status, CloudUpdateRequest::Overtaken);
  EXPECT_FALSE(hasPurse());
  Account(AccountActions::SignIn, "new one");
  EXPECT_EQ(Rename(id), 200);
  EXPECT_TRUE(hasPurse());
}

// The game hasn't heard who is signed in by now.
TEST_F(PlayersOfServer, AreNotDeletedInPlaceOfOthers) {
  SignIn();
  Account(AccountActions::EnterAsGuest);
  const std::string first = Account(AccountActions::Link).user->UserId;
  Account(AccountActions::SignOut);
  const std::string second = Account(AccountActions::EnterAsGuest).user->UserId;
  EXPECT_NE(Account(AccountActions::Delete, "", "", first).error, "");
  EXPECT_EQ(Account(AccountActions::Reload).user->UserId, second);
}

TEST_F(PlayersOfServer, WaitAfterAFewWrongPasswords) {
  SignIn();
  Account(AccountActions::EnterAsGuest);
  Account(AccountActions::Link);
  const auto enter = [&](const char* password) { return Account(AccountActions::SignIn, password).error; };
  for (int i = 0; i < PasswordTries::MostInARow; ++i) EXPECT_EQ(enter("guess"), "The password is invalid.");
  EXPECT_NE(enter("secret"), "");
}

TEST(FormTest, IsReadHoweverItIsWritten) {
  EXPECT_EQ(ToForm(FromForm("device=ab%31+2&&debug&answer=a=b&")), "device=ab1%202&debug=&answer=a%3Db");
}

TEST(PasswordTriesTest, CountBeforeTheirOutcomeIsKnown) {
  PasswordTries tries;
  for (int i = 0; i < PasswordTries::MostInARow; ++i) EXPECT_TRUE(tries.Begin("ann"));
  EXPECT_FALSE(tries.Begin("ann"));
  EXPECT_TRUE(tries.Begin("bob"));
}

TEST_F(PlayersOfServer, TakeNewPasswordsForForgottenOnes) {
  SignIn();
  Account(AccountActions::SendCode);
  EXPECT_FALSE(exists(settings.Folder / "letters")) << "There is no such account yet.";
  Account(AccountActions::EnterAsGuest);
  Account(AccountActions::Link, "forgotten");

  const std::string older = CodeFromLetter(), worn = CodeFromLetter();
  for (const std::string& wrong : {older, std::string("guess"), std::string()}) EXPECT_NE(ChangePassword("new one", wrong).error, "");
  EXPECT_NE(ChangePassword("new one", worn).error, "") << "after three wrong tries";

  const std::string code = CodeFromLetter();
  EXPECT_EQ(ChangePassword("new one", code).error, "");
  EXPECT_NE(ChangePassword("another", code).error, "") << "It was good for one change.";
  EXPECT_EQ(Account(AccountActions::SignIn, "new one").error, "");
  EXPECT_NE(Account(AccountActions::SignIn, "forgotten").error, "");
}

TEST_F(ServerTest, HasNoAnswerForWebPages) {
  const HttpHeaders page = {{"Origin", "http://example.com"}}, rebound = {{"Host", "example.com:80"}};
  EXPECT_EQ(Ask(HttpMethod::Post, "polls/2.2/poll/response/a.json", page, "deviceId=1&response=No").Status, 403);
  EXPECT_EQ(Get("game/time", rebound).Status, 403);
}

// What keeps connections open without using them gives way to whoever comes.
TEST_F(ServerTest, AlwaysHasAPlaceLeft) {
  std::vector<int> idle;
  const auto port = std::uint16_t(std::stoi(server->Url().substr(17)));
  const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  for (std::size_t i = 0; i < 2 * Places::All; ++i) {
    idle.push_back(::socket(AF_INET, SOCK_STREAM, 0));
    ASSERT_EQ(::connect(idle.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    constexpr std::string_view half = "POST /game/time HTTP/1.1\r\nHost: localhost\r\nContent-Length: 9\r\n\r\n";
    ::send(idle.back(), half.data(), half.size(), MSG_NOSIGNAL);
  }
  EXPECT_EQ(Get("game/time").Status, 200);
  for (const int socket : idle) ::close(socket);
}

TEST_F(PlayersOfServer, RemainWhenItsDatabaseIsDamaged) {
  const auto file = settings.Folder / "server.db";
  const auto restartAfter = [&](const std::function<void()>& damage) {
    server.reset();
    damage();
    server = std::make_unique<GameServer>(settings);
  };
  SignIn();
  std::string record = "{";
  for (int i = 0; i < 2000; ++i) record += Format("{0}\"Hat{1}\":\"a hat with a feather\"", i ? "," : "", 1000 + i);
  Send(CloudUpdateRequest{"abcdef", record + "}", "her game", 1});
  EXPECT_EQ(std::filesystem::status(file).permissions(), OwnerOnly);
  restartAfter([] {});  // leaves a copy
  Send(CloudUpdateRequest{"abcdef", R"({"Coin":5,"Hat2001":null})", "her game", 2});
  restartAfter([&] {
    std::string content = *ReadWholeFile(file);
    const std::size_t middle = content.find("Hat2000\"a hat") / 4096 * 4096;
    content.replace(middle, 4096, 4096, 'x');
    WriteWholeFile(file, content);
  });
  EXPECT_TRUE(exists(settings.Folder / "server.db.damaged"));
  const std::string gone = ",\"Hat2001\":\"a hat with a feather\"";
  record = R"({"Coin":5,)" + record.replace(record.find(gone), gone.size(), "").substr(1) + "}";
  EXPECT_EQ(Send(CloudReadRequest{"abcdef"}).Body, record) << "some of it from the copy, but not what she has sold since";
  restartAfter([&] { std::filesystem::resize_file(file, 0); });
  restartAfter([&] { std::filesystem::remove(file); });
  EXPECT_EQ(Send(CloudReadRequest{"abcdef"}).Body, record);
}

// The player has started the game twice.
TEST(KeptTablesTest, AreSoundForASecondServerAtOnce) {
  for (int i = 0; i < 20; ++i) {
    const TemporaryFolder folder;
    { const std::jthread first(KeepSound, folder / "server.db"), second(KeepSound, folder / "server.db"); }
    EXPECT_FALSE(exists(folder / "server.db.damaged"));
  }
}

// Amid a page as well as between two, and whether or not the log file has some of what is missing.
TEST(KeptTablesTest, GiveWhatIsLeftAndNothingElseWhereverTheFileIsCutOff) {
  const TemporaryFolder folder;
  const std::string kept = folder / "kept.db", cut = folder / "cut/server.db";
  KeepSound(kept);
  SQLite::SQLiteConnection memory(kept);
  CreateTables(memory);
  const auto noteOf = [](int i) { return std::string(i % 10 == 0 ? 6000 : 60, char('a' + i % 26)); };
  const auto write = [&](int from, int to) {
    std::map<std::string, std::string> notes;
    for (int i = from; i < to; ++i) notes[std::to_string(i)] = noteOf(i);
    ASSERT_TRUE(UpdateCloud(memory, "abcdef/Notes", JsonText(ToJson(notes)).Root()));
  };
  write(0, 400);
  memory.Query("pragma wal_checkpoint(truncate)");
  write(300, 400);
  const std::uintmax_t size = std::filesystem::file_size(kept);
  for (std::uintmax_t end = 0; end < size; end += size / 12 / 1024 * 1024 + 1024) {
    for (const char* log : {"", "-wal"}) {
      SCOPED_TRACE(Format("{0} of {1} bytes {2}", end, size, log));
      std::filesystem::remove_all(folder / "cut");
      std::filesystem::create_directories(folder / "cut");
      for (const char* file : {"", log}) WriteWholeFile(cut + file, *ReadWholeFile(kept + file));
      std::filesystem::resize_file(cut, end);
      KeepSound(cut);
      SQLite::SQLiteConnection repaired(cut);
      EXPECT_TRUE(JsonText(ReadCloud(repaired, "abcdef")).Root());
      const auto left = repaired.Query<CloudLeaf>("select * from cloud");
      EXPECT_GE(left.size(), end > size / 2 ? 100u : 0u);
      for (const auto& note : left) {
        ASSERT_TRUE(note->path.starts_with("abcdef/Notes/"));
        EXPECT_EQ(note->value, JsonQuoted(noteOf(ParseInt(note->path.substr(13)).value_or(0)))) << note->path;
      }
    }
  }
}

TEST_F(ServerTest, TakesSupportFilesFromAnybody) {
  const auto send = [&](const std::string& name, const char* content = "UEs=") { return Send(SupportFileRequest{name, content}).Status; };
  const auto archives = settings.Folder / "support";
  EXPECT_EQ(send("logs.zip"), 200);
  EXPECT_EQ(send("logs.zip", "eHg="), 200);
  EXPECT_EQ(ReadWholeFile(archives / "logs.zip"), "PK") << "the first one stays";
  EXPECT_EQ(std::filesystem::status(archives / "logs.zip").permissions(), OwnerOnly);
  for (const std::string name : {"../out.zip", "a/folder.zip", "run.sh", ""}) EXPECT_EQ(send(name), 400) << name;
  EXPECT_EQ(send(std::string(200, 'x') + ".zip"), 400);
  EXPECT_EQ(send("empty.zip", ""), 400);

  SignIn();
  for (int i = 0; i < 50; ++i) EXPECT_EQ(send(Format("{0}.zip", i)), 200);
  EXPECT_TRUE(exists(archives / "49.zip") && !exists(archives / "0.zip")) << "Hers take only so much of the disk.";
  EXPECT_TRUE(exists(archives / "logs.zip"));
}

TEST_F(ServerTest, KeepsOnlyAnswersToWhatItAsks) {
  WriteWholeFile(settings.Folder / "cloud/polls.json", R"([{"PollToken": "hats"}])");
  const auto answer = [&](const std::string& poll, const std::string& text, int device = 1) {
    const std::string form = Format("deviceId={0}&response=", device) + text;
    return Ask(HttpMethod::Post, "polls/2.2/poll/response/" + poll + ".json", {}, form).Status;
  };
  EXPECT_EQ(answer("hats", "Yes"), 200);
  EXPECT_EQ(answer("belts", "Yes"), 400);
  EXPECT_EQ(answer("hats", std::string(10'000, 'x')), 400);
  EXPECT_EQ(answer("hats", std::string(100'000, '&')), 400);

  for (int device = 2; device <= 250; ++device) EXPECT_EQ(answer("hats", "Yes", device), 200);
  SQLite::SQLiteConnection memory((settings.Folder / "server.db").string());
  EXPECT_EQ(memory.ExecuteScalar<int>("select count(*) from poll_answers"), 200) << "Devices can be invented.";
}

// What the server reads with the game's rows, the game reads from its answers.
TEST(ServerRows, ContestsGoFromTheirTableToTheGame) {
  using Tovani::KIV::DB::ContestRequirement, Tovani::KIV::DB::Stored::Contest;
  SQLite::SQLiteConnection tables(":memory:");
  tables.CreateTable<Contest>();
  tables.CreateTable<ContestRequirement>();
  Contest gala;
  gala.ContestId = 7, gala.ContestType = "Daily", gala.SubmitEndTime = DateTime::Of(2026, 3, 9), gala.rerunId = "5";
  tables.Insert(gala);
  ContestRequirement silk;
  silk.ContestRequirementId = 1, silk.ContestId = 7, silk.FeatureId = 3;
  tables.Insert(silk);

  const auto contest = tables.Table<Contest>().FirstOrDefault();
  contest->ContestRequirementList = tables.Table<ContestRequirement>().Where<&ContestRequirement::ContestId>(7).ToList();
  EXPECT_EQ(contest->ResultDate(), DateTime::Of(2026, 3, 9, 18));
  Contest received;
  ASSERT_TRUE(JsonText(ToJson(*contest)).Root().Read(received));
  EXPECT_EQ(received.SubmitEndTime, gala.SubmitEndTime);
  EXPECT_EQ(received.rerunId, "5");
  ASSERT_EQ(received.ContestRequirementList.size(), 1u);
  EXPECT_EQ(received.ContestRequirementList[0]->FeatureId, 3);
}

TEST_F(ServerTest, FindsOpponentsAmongItsOwnLooksAndThoseOfOthers) {
  WriteWholeFile(settings.Folder / "cloud/battles.json",
                 R"([{"BattleId":3,"UserName":"Dottie","Score":500},{"BattleId":3,"UserName":"Priya","Score":900}])");
  SignIn();
  const auto pick = [&](int battle, int score, int rate = 100) { return Ask<BattleLook>(PickBattleRequest{battle, score, rate}); };
  const auto submit = [&](const char* outfit) {
    return Send(SubmitBattleRequest{.battle_id = 4, .user_name = "Ann", .device_id = "abcdef", .score = 700, .meta = outfit});
  };
  for (int i = 0; i < 20; ++i) EXPECT_EQ(pick(3, 600).UserName, "Dottie") << "the one whom the player beats";
  int won = 0;
  for (int i = 0; i < 200; ++i) won += pick(3, 600, 50).UserName == "Dottie";
  EXPECT_GT(won, 110) << "more often than not";
  EXPECT_NE(pick(3, 100).UserName, "");
  EXPECT_EQ(Text(submit("nothing"), "success"), "0");
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Text(submit(R"({"EquippedProducts":[12,57]})"), "success"), "1");
  EXPECT_EQ(Send(PickBattleRequest{4, 600}).Body, "null") << "nobody fights against herself";

  SignInElsewhere();
  const BattleLook opponent = pick(4, 600);
  EXPECT_EQ(opponent.UserName, "Ann");
  EXPECT_EQ(opponent.Score, 700);
  EXPECT_EQ(opponent.EquipmentMeta.EquippedProducts, (std::vector{12, 57}));
  EXPECT_EQ(submit(R"({"EquippedProducts":[12]})").Status, 403);
}
