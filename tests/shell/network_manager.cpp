#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Json.h"
#include "engine/files/Folders.h"
#include "engine/loop/Engine.h"
#include "messages/Profile.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/NetworkManager.h"
#include "tests/RunUntil.h"
#include "tests/TemporaryFolder.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

// The game and a server that notes what it is asked.
class Network : public testing::Test {
 protected:
  Network() {
    Folders::Instance().PersistentData = folder;
    BuildInfo build;
    build.TokenUserName = "player";
    build.TokenPassword = "a password";
    build.Endpoints.ACP_CONTEST_SERVER_PATH = build.Endpoints.AWS_UPLOAD_CS_FILE_PATH = url;
    build.Endpoints.TIME_URL = url + "time";
    BuildManager::SetInfo(build);
    UIViewController::Clear();
    BuildMainScene();
  }
  ~Network() override { BuildManager::SetInfo({}); }

  Answer Reply(const Call& call) {
    std::lock_guard lock(mutex);
    calls.push_back(call);
    return {.Body = answer.empty() ? call.Path.substr(1) : answer};
  }
  std::size_t CallCount() {
    std::lock_guard lock(mutex);
    return calls.size();
  }

  NetworkManager::Answer Note(const std::string& name) {
    return [this, name](NetworkStatus status, const std::string& text) { heard += Format("{0} {1} {2}; ", name, status, text); };
  }
  bool RunUntil(const std::function<bool()>& isSo) { return ::RunUntil(engine, isSo); }
  std::string Heard() {
    RunUntil([&] { return !heard.empty(); });
    return std::exchange(heard, "");
  }
  void RunAWhile() {
    for (int i = 0; i < 50; ++i) RunUntil([turn = 0]() mutable { return ++turn > 1; });
  }

  std::mutex mutex;
  std::vector<Call> calls;
  std::string answer, heard;
  Listener server{0, [this](const Call& call) { return Reply(call); }};
  const std::string url = Format("http://127.0.0.1:{0}/", server.Port());
  TemporaryFolder folder;
  Engine engine;
  NetworkManager& network() { return *NetworkManager::Instance(); }
};

}  // namespace

TEST_F(Network, SendsParametersOfAnActionAsHeaders) {
  network().Token = "a token";
  network().GetResponse("actionGetContest", "12", {{"contest_id", "12"}}, Note("a"));
  EXPECT_EQ(Heard(), "a SUCCESS actionGetContest; ");
  EXPECT_EQ(calls[0].Method + calls[0].Body, "GET");
  const HttpHeaders wanted = {{"Accept", "application/json; charset=UTF-8"}, {"Authorization", "a token"},
                              {"Content-Type", "applcation/json; charset=UTF-8"}, {"locale", "en"}, {"contest_id", "12"}};
  EXPECT_TRUE(std::ranges::search(calls[0].Headers, wanted));
}

TEST_F(Network, ANameWithALineBreakFailsAtOnce) {
  network().GetResponse(UserNameRequest{"Ann\nAuthorization: x", "abcdef"}, "", Note("a"));
  EXPECT_EQ(Heard(), "a FAIL ; ");
  EXPECT_TRUE(calls.empty());
}

TEST_F(Network, PostsSubmissionsAsJson) {
  network().GetResponse("actionSubmitBattle", "3", {{"battle_id", "3"}, {"meta", "{\"a\": 1}"}}, Note("a"), true);
  EXPECT_EQ(Heard(), "a SUCCESS actionSubmitBattle; ");
  EXPECT_EQ(calls[0].Method + calls[0].Body, R"(POST{"battle_id":"3","meta":"{\"a\": 1}"})");
  EXPECT_EQ(calls[0].Header("Authorization"), "1");

  network().UploadCSFiles("log.txt", "eHg=", "loading", Note("b"));
  EXPECT_EQ(Heard(), "b SUCCESS upload-cs-files; ");
  EXPECT_EQ(calls[1].Body, R"({"file_name":"log.txt","base64_content":"eHg=","support_type":"loading"})");

  server.Faults().Set(Fault::Fail);
  network().UploadCSFiles("log.txt", "eHg=", "loading", Note("c"));
  RunAWhile();
  EXPECT_EQ(heard, "");
}

TEST_F(Network, ALaterCallAnswersTheEarlierOneToo) {
  server.Faults().Set(Fault::Stall);
  network().GetResponse("action", "1", {}, Note("first"));
  network().GetResponse("action", "2", {}, Note("other"));
  RunAWhile();
  server.Faults().Clear();
  network().GetResponse("action", "1", {}, Note("second"));
  RunUntil([&] { return heard.size() > 40; });
  EXPECT_EQ(heard, "first SUCCESS action; second SUCCESS action; ");
}

TEST_F(Network, KeepsItsTokenToItself) {
  std::string log;
  const LogHook hook([&](LogType, std::string_view line) { log += line; });
  GameManager::DebugMode = true;
  answer = R"({"token": "a token"})";
  network().GetToken([&](NetworkStatus status, const std::string&) { heard = ToText(status); });
  EXPECT_EQ(Heard(), "SUCCESS");
  EXPECT_EQ(network().Token, "a token");
  EXPECT_EQ(calls[0].Header("username") + "/" + calls[0].Header("password"), "player/a password");
  GameManager::DebugMode = false;
  EXPECT_NE(log.find("Got Token"), std::string::npos);
  EXPECT_EQ(log.find("a token"), std::string::npos);
  EXPECT_EQ(log.find("a password"), std::string::npos);

  answer = "no JSON";
  network().GetToken(Note("a"));
  EXPECT_EQ(Heard(), "a FAIL ; ");
  EXPECT_EQ(network().Token, "a token");
}

TEST_F(Network, TellsTheTimeOrThatThereIsNone) {
  const auto ask = [&] {
    DateTime time = DateTime::Max();
    network().AskFromTime([&](NetworkStatus status, DateTime now) { time = now, heard += ToText(status); });
    RunUntil([&] { return !heard.empty(); });
    return time;
  };
  EXPECT_LT(std::abs((ask() - DateTime::Now()).TotalSeconds()), 5);
  EXPECT_EQ(Heard(), "SUCCESS");
  for (const Fault fault : {Fault::Refuse, Fault::Fail, Fault::Cut}) {
    server.Faults().Set(fault);
    EXPECT_EQ(ask(), DateTime::Min());
    RunAWhile();
    EXPECT_EQ(Heard(), "FAIL");
  }
}

TEST_F(Network, RepeatsWhatTheServerFailedAt) {
  int failures = 0;
  std::shared_ptr<HttpRequest> failed;
  network().NetworkHandler.ServerFailed.Connect(&network(), [&](const auto& request) { ++failures, failed = request; });
  server.Faults().Set(Fault::Fail, 3);
  network().GetResponse("action", "", {}, Note("a"));
  EXPECT_EQ(Heard(), "a SUCCESS action; ");
  EXPECT_EQ(failures, 0);
  EXPECT_EQ(network().NetworkHandler.InternalRetryCount, 3);

  network().NetworkHandler.InternalRetryCount = 0;
  server.Faults().Set(Fault::Fail, 4);
  network().GetResponse("action", "", {}, Note("b"));
  ASSERT_TRUE(RunUntil([&] { return failures == 1; }));
  EXPECT_EQ(heard, "");
  EXPECT_EQ(network().NetworkHandler.InternalRetryCount, 0);
  failed->Send();
  EXPECT_EQ(Heard(), "b SUCCESS action; ");
}

TEST_F(Network, ReconnectingBringsAllThatTheServerFailedAt) {
  server.Faults().Set(Fault::Fail);
  for (const char* key : {"1", "2"}) {
    network().NetworkHandler.InternalRetryCount = NetworkHandler::MaxInternalRetry;
    network().GetResponse("action", key, {}, Note(key));
    ASSERT_TRUE(RunUntil([&] { return network().NetworkHandler.InternalRetryCount == 0; }));
    RunAWhile();
  }
  server.Faults().Clear();
  PopupViewModel& popup = UIViewController::Instance().GetView<PopupView>()->ViewModel();
  popup.YesBtnInfo->OnClick(popup);
  RunUntil([&] { return heard.size() > 30; });
  for (const char* answer : {"1 SUCCESS action; ", "2 SUCCESS action; "}) EXPECT_THAT(heard, testing::HasSubstr(answer));
}

TEST_F(Network, CallersHearNothingFromABrokenNetwork) {
  for (const Fault fault : {Fault::Refuse, Fault::Cut, Fault::LieAboutLength}) {
    server.Faults().Set(fault);
    network().GetResponse("action", ToText(int(fault)), {}, Note("a"));
    RunAWhile();
    EXPECT_EQ(heard, "") << int(fault);
  }
}

TEST_F(Network, GivesUpOnAServerThatStalls) {
  std::string log;
  const LogHook hook([&](LogType, std::string_view line) { log += line; });
  GameManager::Instance()->NetworkTimeOut = 1;
  server.Faults().Set(Fault::Stall);
  network().UploadCSFiles("log.txt", "eHg=", "loading", Note("a"));
  EXPECT_TRUE(RunUntil([&] { return log.find("upload-cs-files failed") != std::string::npos; }));
  EXPECT_EQ(heard, "");
}

TEST_F(Network, SignsInAtTheGameServer) {
  GameServer game({.Folder = folder / "server", .UserName = "ann", .Password = "secret"});
  BuildInfo build;
  build.TokenUserName = "ann";
  build.TokenPassword = "secret";
  build.Endpoints.ACP_CONTEST_SERVER_PATH = game.Url() + "game/";
  BuildManager::SetInfo(build);
  network().GetToken([&](NetworkStatus status, const std::string&) { heard = ToText(status); });
  ASSERT_EQ(Heard(), "SUCCESS");
  network().GetResponse(UserNameRequest{"Ann", "abcdef"}, "", Note("name"));
  EXPECT_EQ(Heard(), R"(name SUCCESS {"success":"1"}; )");
}
