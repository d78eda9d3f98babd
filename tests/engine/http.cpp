#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>

#include "engine/http/HttpClient.h"
#include "server/Listener.h"
#include "tests/PostedWork.h"

using namespace std::chrono_literals;

namespace {

using Request = std::shared_ptr<HttpRequest>;

class HttpTest : public testing::Test {
 protected:
  Answer Reply(const Call& call) {
    std::lock_guard lock(mutex);
    calls.push_back(call);
    if (call.Path == "/moved") return {.Status = 302, .Headers = {{"Location", "/here"}}};
    return {.Body = body};
  }
  std::size_t CallCount() {
    std::lock_guard lock(mutex);
    return calls.size();
  }

  Request Make(const std::string& path = "") {
    return client->Make(HttpMethod::Get, url + path, [this](const Request& request) { ended.push_back(request->State()); });
  }
  Request Ended(Request request) {
    const auto before = ended.size();
    request->Send();
    EXPECT_TRUE(work.RunUntil([&] { return ended.size() > before; }));
    return request;
  }

  std::mutex mutex;
  std::vector<Call> calls;
  std::string body = std::string(100'000, 'x');
  Listener server{0, [this](const Call& call) { return Reply(call); }};
  const std::string url = "http://127.0.0.1:" + std::to_string(server.Port()) + "/";
  PostedWork work;
  std::unique_ptr<HttpClient> client = std::make_unique<HttpClient>([this](auto posted) { work.Post(std::move(posted)); });
  std::vector<HttpState> ended;  // what the handler saw, once for each call of it
};

// A port on which connections are neither taken nor refused.
class DeafPort {
 public:
  DeafPort() {
    address_.sin_family = AF_INET;
    address_.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    bind(sockets_[0], Address(), sizeof address_);
    listen(sockets_[0], 0);
    socklen_t size = sizeof address_;
    getsockname(sockets_[0], Address(), &size);
    for (int i = 1; i < 4; ++i) connect(sockets_[i], Address(), sizeof address_);  // fill its queue
  }
  ~DeafPort() {
    for (const int socket : sockets_) close(socket);
  }
  std::string Url() const { return "http://127.0.0.1:" + std::to_string(ntohs(address_.sin_port)) + "/"; }

 private:
  static int NewSocket() { return socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0); }
  sockaddr* Address() { return reinterpret_cast<sockaddr*>(&address_); }
  int sockets_[4] = {NewSocket(), NewSocket(), NewSocket(), NewSocket()};
  sockaddr_in address_{};
};

}  // namespace

TEST_F(HttpTest, TellsItsEndsApart) {
  struct Case { Fault fault; HttpState state; int status; std::size_t size; };
  const Case cases[] = {
      {Fault::None, HttpState::Finished, 200, body.size()}, {Fault::Refuse, HttpState::Error, 0, 0},
      {Fault::Cut, HttpState::Error, 0, 0},                 {Fault::LieAboutLength, HttpState::Error, 0, 0},
      {Fault::Stall, HttpState::TimedOut, 0, 0},            {Fault::Fail, HttpState::Finished, 500, 25},
  };
  for (const Case& wanted : cases) {
    SCOPED_TRACE(int(wanted.fault));
    server.Faults().Set(wanted.fault);
    const auto request = Make();
    request->Timeout = wanted.fault == Fault::Stall ? 0.2f : 10;
    Ended(request);
    EXPECT_EQ(request->State(), wanted.state);
    EXPECT_EQ(request->Reply().Status, wanted.status);
    EXPECT_EQ(request->Reply().Body.size(), wanted.size);
    EXPECT_EQ(request->ErrorText().empty(), wanted.state == HttpState::Finished);
  }
}

TEST_F(HttpTest, EndsWhereNoServerIs) {
  const DeafPort deaf;
  const std::pair<std::string, HttpState> cases[] = {
      {deaf.Url(), HttpState::ConnectionTimedOut},
      {"http://127.0.0.1:1/", HttpState::Error},
      {"file:///etc/hostname", HttpState::Error},
      {"Images/1.png", HttpState::Error},
      {"", HttpState::Error},
  };
  for (const auto& [address, state] : cases) {
    const auto request = Make();
    request->Url = address;
    request->ConnectTimeout = 0.2f;
    EXPECT_EQ(Ended(request)->State(), state) << address;
  }
}

TEST_F(HttpTest, SendsWhatItWasGivenAndNothingMore) {
  const auto request = Make("a%20b?c");
  request->Method = HttpMethod::Post;
  request->Body = std::string("{\0}", 3);
  request->AddHeader("locale", "en");
  request->AddHeader("contest_id", "12, 13");
  request->AddHeader("Authorization", "");
  Ended(request);
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_EQ(calls[0].Method + calls[0].Path, "POST/a b");
  EXPECT_EQ(calls[0].Body, request->Body);
  const auto first = std::find(calls[0].Headers.begin(), calls[0].Headers.end(), std::pair<std::string, std::string>("locale", "en"));
  ASSERT_GE(calls[0].Headers.end() - first, 3);
  EXPECT_EQ(first[1].first + first[1].second, "contest_id12, 13");
  EXPECT_EQ(first[2].first + first[2].second, "Authorization");
  ASSERT_TRUE(request->Reply().Header("date"));

  for (const char* text : {"Ann\r\nAuthorization: 1", "Ann\nb: 1", "Ann\r", "Ann\x1b[2J"}) {
    const auto refused = Make();
    refused->AddHeader("user_name", text);
    EXPECT_EQ(Ended(refused)->State(), HttpState::Error);
  }
  EXPECT_EQ(calls.size(), 1u);
}

TEST_F(HttpTest, GivesUpAnEndlessAnswer) {
  const Request request = Make();
  request->MostBytes = body.size();
  EXPECT_EQ(Ended(request)->State(), HttpState::Finished);
  request->MostBytes = body.size() - 1;
  EXPECT_EQ(Ended(request)->State(), HttpState::Error);
  EXPECT_EQ(request->ErrorText(), "the answer is too long");
}

TEST_F(HttpTest, TakesNoHeadersToAnotherAddress) {
  EXPECT_EQ(Ended(Make("moved"))->Reply().Body, body);
  const auto signIn = Make("moved");
  signIn->AddHeader("password", "secret");
  EXPECT_EQ(Ended(signIn)->Reply().Status, 302);
  EXPECT_EQ(calls.size(), 3u);
}

TEST_F(HttpTest, SendsAgainFromItsHandler) {
  server.Faults().Set(Fault::Fail, 3);
  const auto request = Make();
  request->AddHeader("locale", "en");
  request->OnFinished = [&](const Request& same) {
    ended.push_back(same->State());
    if (same->Reply().Status >= 400) same->Send();
    EXPECT_EQ(same->IsUnderWay(), ended.size() < 4);
  };
  request->Send();
  EXPECT_TRUE(work.RunUntil([&] { return ended.size() == 4; }));
  EXPECT_TRUE(request->Reply().IsSuccess());
  EXPECT_EQ(calls.at(0).Header("locale"), "en");
}

TEST_F(HttpTest, CanBeAbortedInEveryState) {
  using enum HttpState;
  const auto expect = [&](const Request& request, std::vector<HttpState> states) {
    EXPECT_TRUE(work.RunUntil([&] { return ended.size() >= states.size(); }));
    work.RunFor(20ms);
    EXPECT_EQ(ended, states);
    ended.clear();
    request->Abort();
    work.RunFor(20ms);
    EXPECT_TRUE(ended.empty());
  };

  const auto fresh = Make();
  fresh->Abort();
  EXPECT_EQ(fresh->State(), Initial);
  expect(fresh, {});
  expect(Ended(Make()), {Finished});

  server.Faults().Set(Fault::Stall);
  std::vector<Request> running;
  for (int i = 0; i < HttpWorker::MostPerServer; ++i) running.push_back(Make()), running.back()->Send();
  while (running.back()->State() != Processing) std::this_thread::sleep_for(1ms);
  const auto queued = Make();
  queued->Send();
  work.RunFor(20ms);
  EXPECT_EQ(queued->State(), Queued);
  for (const auto& request : {queued, running[0]}) {
    request->Abort();
    EXPECT_TRUE(ended.empty());  // never inside the call
    EXPECT_EQ(request->State(), Aborted);
    request->Abort();
    expect(request, {Aborted});
  }

  server.Faults().Clear();
  const auto answered = Make();
  ASSERT_TRUE(work.RunUntil([&] { return ended.size() == running.size() - 1; }));
  ended.clear();
  answered->Send();
  ASSERT_TRUE(work.WaitForWork());  // the answer is here, the handler has not run
  answered->Abort();
  expect(answered, {Aborted});
  EXPECT_EQ(Ended(answered)->State(), Finished);  // and can be sent again
}

TEST_F(HttpTest, SendsTheMoreUrgentSooner) {
  server.Faults().Set(Fault::Stall, Faults::Always, "busy");
  std::unique_lock gate(mutex);  // the server's answers wait for it
  for (int i = 1; i < HttpWorker::MostPerServer; ++i) Make("busy")->Send();
  const auto first = Make("first");
  first->Send();
  while (first->State() != HttpState::Processing) std::this_thread::sleep_for(1ms);
  for (const auto& [path, priority] : {std::pair{"check", -1}, {"image1", 5}, {"call", 0}, {"image2", 5}}) {
    const auto request = Make(path);
    request->Priority = priority;
    request->Send();
  }
  gate.unlock();
  EXPECT_TRUE(work.RunUntil([&] { return ended.size() == 5; }));
  std::string order;
  for (const Call& call : calls) order += call.Path;
  EXPECT_EQ(order, "/first/image1/image2/call/check");
}

TEST_F(HttpTest, ReportsProgressBeforeTheEnd) {
  std::vector<std::pair<std::int64_t, std::int64_t>> progress;
  const auto request = Make();
  request->OnProgress = [&](std::int64_t received, std::int64_t total) {
    EXPECT_TRUE(ended.empty());
    progress.emplace_back(received, total);
  };
  Ended(request);
  ASSERT_FALSE(progress.empty());
  EXPECT_EQ(progress.back(), std::pair(std::int64_t(body.size()), std::int64_t(body.size())));
}

TEST_F(HttpTest, EndsWithItsClient) {
  server.Faults().Set(Fault::Stall);
  const std::weak_ptr<HttpRequest> request = [&] {
    const auto made = Make();
    made->Send();
    return made;
  }();
  EXPECT_FALSE(request.expired());  // it lives while it is under way
  client.reset();
  work.RunFor(20ms);
  EXPECT_TRUE(request.expired());
  EXPECT_TRUE(ended.empty());
}
