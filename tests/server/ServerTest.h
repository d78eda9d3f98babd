#pragma once
#include <gtest/gtest.h>

#include "base/Json.h"
#include "engine/http/HttpClient.h"
#include "messages/Arguments.h"
#include "messages/PlayerAccount.h"
#include "messages/Profile.h"
#include "server/GameServer.h"
#include "tests/PostedWork.h"
#include "tests/TemporaryFolder.h"

// A server with an empty folder, and a client that waits for each answer.
class ServerTest : public testing::Test {
 protected:
  HttpReply Ask(HttpMethod method, const std::string& path, HttpHeaders headers = {}, std::string body = "") {
    bool isDone = false;
    const auto request = client.Make(method, server->Url() + path, [&](const auto&) { isDone = true; });
    request->Headers = std::move(headers);
    request->Body = std::move(body);
    request->Send();
    EXPECT_TRUE(work.RunUntil([&] { return isDone; }));
    return request->Reply();
  }
  HttpReply Get(const std::string& path, HttpHeaders headers = {}) { return Ask(HttpMethod::Get, path, std::move(headers)); }

  // What the game asks, as whoever has signed in last.
  template <class Request>
  HttpReply Send(const Request& request, const std::string& language = "en") {
    HttpHeaders headers = {{"Authorization", token}, {"locale", language}};
    const std::string path = "game/" + std::string(Request::Action);
    const Arguments arguments = ArgumentsOf(request);
    if constexpr (requires { Request::IsPosted; }) return Ask(HttpMethod::Post, path, std::move(headers), ToJson(arguments));
    for (const auto& [name, value] : arguments) headers.emplace_back(name, value);
    return Get(path, std::move(headers));
  }
  template <class Reply, class Request>
  Reply Ask(const Request& request, const std::string& language = "en") {
    Reply reply{};
    const std::string body = Send(request, language).Body;
    const JsonText json(body);
    if constexpr (requires { Request::List; }) EXPECT_TRUE(json.Root()[Request::List].Read(reply)) << body;
    else EXPECT_TRUE(json.Root().Read(reply)) << body;
    return reply;
  }

  std::string SignIn(const std::string& name = "ann", const std::string& password = "secret") {
    return token = Ask<SignInReply>(SignInRequest{name, password}).token;
  }
  void SignInElsewhere() {  // on another machine
    Restart({.Folder = settings.Folder, .Content = settings.Content, .UserName = "bob", .Password = "other"});
    SignIn("bob", "other");
  }
  AccountReply Account(std::string_view action, const std::string& password = "secret", const std::string& code = "",
                       const std::string& player = "") {
    const std::string asked = ToJson(AccountRequest{"ann@example.com", password, code, player});
    const HttpReply answer = Ask(HttpMethod::Post, "game/" + std::string(action), {{"Authorization", token}}, asked);
    AccountReply reply;
    EXPECT_TRUE(JsonText(answer.Body).Root().Read(reply)) << answer.Body;
    return reply;
  }
  void Restart(ServerSettings changed) {
    server.reset();
    server = std::make_unique<GameServer>(std::move(changed));
  }
  static std::string Text(const HttpReply& reply, const char* member) {
    std::string text;
    JsonText(reply.Body).Root()[member].Read(text);
    return text;
  }

  const TemporaryFolder folder;
  const ServerSettings settings{.Folder = folder / "state", .Content = folder / "content", .UserName = "ann", .Password = "secret"};
  std::unique_ptr<GameServer> server = std::make_unique<GameServer>(settings);
  std::string token;
  PostedWork work;
  HttpClient client{[this](auto posted) { work.Post(std::move(posted)); }};
};
