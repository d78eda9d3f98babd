#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>

#include "base/DateTime.h"
#include "base/Format.h"
#include "base/io/WholeFile.h"
#include "data/sqlite/SQLiteConnection.h"
#include "data/stored/Contest.h"
#include "messages/Cloud.h"
#include "messages/Form.h"
#include "messages/PlayerAccount.h"
#include "server/KeptTables.h"
#include "tests/server/ServerTest.h"

namespace {

class PlayersOfServer : public ServerTest {
 protected:
  int Rename(const std::string& token, const std::string& id = "abcdef") {
    return Get("game/actionUpdateUserName", {{"Authorization", token}, {"user_device_id", id}, {"user_name", "Ann"}}).Status;
  }
  HttpReply SendPicture(const std::string& token, const std::string& id, const std::string& data) {
    const std::string picture = R"({"device_id": ")" + id + R"(", "image_data": ")" + data + "\"}";
    return Ask(HttpMethod::Post, "game/actionSubmitProfilePicture", {{"Authorization", token}}, picture);
  }
  HttpReply Account(const std::string& token, std::string_view action, const std::string& password = "secret",
                    const std::string& code = "") {
    const AccountRequest asked{"ann@example.com", password, code};
    return Ask(HttpMethod::Post, "game/" + std::string(action), {{"Authorization", token}}, ToJson(asked));
  }
  // On another machine.
  std::string SignInElsewhere() {
    server.reset();
    server = std::make_unique<GameServer>(ServerSettings{.Folder = settings.Folder, .UserName = "bob", .Password = "other"});
    return SignIn("bob", "other");
  }
};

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
  EXPECT_EQ(Get("game/signin", {{"username", "ann"}, {"password", "wrong"}}).Status, 401);
  const std::string token = SignIn();
  EXPECT_EQ(token.size(), 64u);
  EXPECT_EQ(ReadWholeFile(settings.Folder / "server.db")->find(token), std::string::npos);

  server.reset();
  server = std::make_unique<GameServer>(settings);
  const auto rename = [&](const std::string& shown) {
    return Get("game/actionUpdateUserName", {{"Authorization", shown}, {"user_device_id", "abcdef"}, {"user_name", "O'Hara \xC3\xA9"}});
  };
  EXPECT_EQ(Text(rename(token), "success"), "1");
  EXPECT_EQ(rename("1").Status, 401);
}

TEST_F(ServerTest, RefusesEverySignInWithoutAPassword) {
  server = std::make_unique<GameServer>(ServerSettings{.Folder = folder / "open"});
  EXPECT_EQ(Get("game/signin", {{"username", ""}, {"password", ""}}).Status, 401);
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

TEST_F(PlayersOfServer, SendTheirPictures) {
  const std::string token = SignIn();
  // Base64 of "/9j/" twice: the first three bytes of a JPEG.
  const auto send = [&](const std::string& id, const std::string& data) { return SendPicture(token, id, data); };
  const HttpReply reply = send("abcdef", "LzlqLw==");
  EXPECT_EQ(Text(reply, "success"), "1");
  EXPECT_EQ(Text(reply, "data"), server->Url() + "kiv/abc/abcdef/profile_picture/user_icon.jpg");
  EXPECT_EQ(Get("kiv/abc/abcdef/profile_picture/user_icon.jpg").Body, "\xFF\xD8\xFF");
  for (const auto& [id, data] :
       {std::pair{"../../x", "LzlqLw=="}, {"ab", "LzlqLw=="}, {"abcdef", "LzlqLw"}, {"abcdef", "eHh4"}, {"abcdef", ""}})
    EXPECT_EQ(Text(send(id, data), "success"), "0") << id << data;
}

TEST_F(ServerTest, GivesItsOwnPlayersFaces) {
  std::filesystem::create_directories(settings.Content / "Images/Guests");
  WriteWholeFile(settings.Content / "Images/Guests/5.jpg", std::string("a face"));
  EXPECT_EQ(Get("kiv/gue/guest-5/profile_picture/user_icon.jpg").Body, "a face");
}

TEST_F(PlayersOfServer, ChangeNothingOfOthers) {
  const std::string first = SignIn();
  EXPECT_EQ(Rename(first), 200);
  EXPECT_EQ(Rename(SignIn()), 200);
  const std::string second = SignInElsewhere();
  EXPECT_EQ(Rename(second), 403);
  EXPECT_EQ(SendPicture(second, "abcdef", "LzlqLw==").Status, 403);

  const auto save = [&](const std::string& token, const char* id, int number) {
    const CloudUpdateRequest update{id, R"({"Coin": 5})", "her game", number};
    Ask(HttpMethod::Post, "game/actionUpdateCloud", {{"Authorization", token}}, ToJson(ArgumentsOf(update)));
  };
  save(second, "bobbob", 1000);  // under the name of her game
  save(first, "abcdef", 1);
  EXPECT_EQ(Get("game/actionReadCloud", {{"Authorization", first}, {"player_id", "abcdef"}}).Body, R"({"Coin":5})");
}

// Signed in there with her password, she plays on from a second machine.
TEST_F(PlayersOfServer, SpeakFromEachMachineThatHasThemSignedIn) {
  const std::string first = SignIn();
  Account(first, AccountActions::EnterAsGuest);
  const std::string told = Account(first, AccountActions::Link).Body;
  AccountReply reply;
  ASSERT_TRUE(JsonText(told).Root().Read(reply) && reply.user) << told;
  EXPECT_EQ(Rename(first, reply.user->UserId), 200);

  const std::string second = SignInElsewhere();
  EXPECT_EQ(Rename(second, reply.user->UserId), 403);
  Account(second, AccountActions::SignIn);
  EXPECT_EQ(Rename(second, reply.user->UserId), 200);
}

TEST_F(PlayersOfServer, WaitAfterAFewWrongPasswords) {
  const std::string token = SignIn();
  Account(token, AccountActions::EnterAsGuest);
  Account(token, AccountActions::Link);
  const auto enter = [&](const char* password) { return Text(Account(token, AccountActions::SignIn, password), "error"); };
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
  const std::string token = SignIn();
  const auto ask = [&](std::string_view action, const std::string& password, const std::string& code = "") {
    return Text(Account(token, action, password, code), "error");
  };
  const auto codeFromLetter = [&] {
    EXPECT_EQ(ask(AccountActions::SendCode, ""), "");
    const auto letter = ReadWholeFile(std::filesystem::directory_iterator(settings.Folder / "letters")->path()).value_or("");
    return letter.substr(letter.find("password: ") + 10, 10);
  };
  ask(AccountActions::SendCode, "");
  EXPECT_FALSE(exists(settings.Folder / "letters")) << "There is no such account yet.";
  ask(AccountActions::EnterAsGuest, "");
  ask(AccountActions::Link, "forgotten");

  const std::string older = codeFromLetter(), worn = codeFromLetter();
  for (const std::string& wrong : {older, std::string("guess"), std::string()})
    EXPECT_NE(ask(AccountActions::ChangePassword, "new one", wrong), "");
  EXPECT_NE(ask(AccountActions::ChangePassword, "new one", worn), "") << "after three wrong tries";

  const std::string code = codeFromLetter();
  EXPECT_EQ(ask(AccountActions::ChangePassword, "new one", code), "");
  EXPECT_NE(ask(AccountActions::ChangePassword, "another", code), "") << "It was good for one change.";
  EXPECT_EQ(ask(AccountActions::SignIn, "new one"), "");
  EXPECT_NE(ask(AccountActions::SignIn, "forgotten"), "");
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
  const std::string token = SignIn();
  const auto restartAfter = [&](const std::function<void()>& damage) {
    server.reset();
    damage();
    server = std::make_unique<GameServer>(settings);
  };
  EXPECT_EQ(Rename(token), 200);
  EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  restartAfter([&] {
    std::string content = *ReadWholeFile(file);
    content.replace(content.size() - 4096, 4096, 4096, 'x');  // the last page; the rest can be read
    WriteWholeFile(file, content);
  });
  EXPECT_EQ(Rename(token), 200);
  EXPECT_TRUE(exists(settings.Folder / "server.db.damaged"));
  restartAfter([] {});  // leaves a copy
  restartAfter([&] { std::filesystem::resize_file(file, 0); });
  EXPECT_EQ(Rename(token), 200);
}

// The player has started the game twice.
TEST(KeptTablesTest, AreSoundForASecondServerAtOnce) {
  const TemporaryFolder folder;
  KeepSound(folder / "server.db");
  KeepSound(folder / "server.db");
  EXPECT_FALSE(exists(folder / "server.db.damaged"));
}

TEST_F(ServerTest, TakesSupportFilesFromAnybody) {
  const char* file = R"({"file_name": "logs.zip", "base64_content": "UEs=", "support_type": "loading"})";
  EXPECT_EQ(Ask(HttpMethod::Post, "game/upload-cs-files", {{"Authorization", "1"}}, file).Status, 200);
  EXPECT_EQ(Ask(HttpMethod::Post, "game/upload-cs-files", {}, "[").Status, 400);
  const char* second = R"({"file_name": "logs.zip", "base64_content": "eHg="})";
  EXPECT_EQ(Ask(HttpMethod::Post, "game/upload-cs-files", {}, second).Status, 200);
  EXPECT_EQ(ReadWholeFile(settings.Folder / "support/logs.zip"), "PK") << "the first one stays";
  for (const char* name : {"../out.zip", "run.sh", ""}) {
    const std::string refused = Format(R"({"file_name": "{0}", "base64_content": "UEs="})", name);
    EXPECT_EQ(Ask(HttpMethod::Post, "game/upload-cs-files", {}, refused).Status, 400) << name;
  }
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
  std::string token = SignIn();
  const auto pick = [&](const char* battle, const char* score, const char* rate = "100") {
    return Get("game/actionPickBattleRecord", {{"Authorization", token}, {"battle_id", battle}, {"score", score}, {"win_rate", rate}});
  };
  const auto submit = [&](const std::string& outfit) {
    const std::string look = R"({"battle_id":"4","record_id":"0","user_name":"Ann","device_id":"abcdef","score":"700","meta":")";
    return Ask(HttpMethod::Post, "game/actionSubmitBattle", {{"Authorization", token}}, look + outfit + "\"}");
  };
  for (int i = 0; i < 20; ++i) EXPECT_EQ(Text(pick("3", "600"), "UserName"), "Dottie") << "the one whom the player beats";
  int won = 0;
  for (int i = 0; i < 200; ++i) won += Text(pick("3", "600", "50"), "UserName") == "Dottie";
  EXPECT_GT(won, 110) << "more often than not";
  EXPECT_NE(Text(pick("3", "100"), "UserName"), "");
  EXPECT_EQ(Text(submit("nothing"), "success"), "0");
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Text(submit(R"({\"EquippedProducts\":[12,57]})"), "success"), "1");
  EXPECT_EQ(pick("4", "600").Body, "null") << "nobody fights against herself";

  ServerSettings others = settings;
  others.UserName = "bob";
  server.reset();
  server = std::make_unique<GameServer>(others);
  token = SignIn("bob");
  const std::string opponent = pick("4", "600").Body;
  EXPECT_NE(opponent.find(R"("UserName":"Ann","Score":700,"EquipmentMeta":{"EquippedProducts":[12,57]})"), opponent.npos) << opponent;
  EXPECT_EQ(submit(R"({\"EquippedProducts\":[12]})").Status, 403);
}
