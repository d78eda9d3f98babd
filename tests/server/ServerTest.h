#pragma once
#include <gtest/gtest.h>

#include "base/Json.h"
#include "engine/http/HttpClient.h"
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
  std::string SignIn(const std::string& name = "ann", const std::string& password = "secret") {
    return Text(Get("game/signin", {{"username", name}, {"password", password}}), "token");
  }
  static std::string Text(const HttpReply& reply, const char* member) {
    std::string text;
    JsonText(reply.Body).Root()[member].Read(text);
    return text;
  }

  const TemporaryFolder folder;
  const ServerSettings settings{.Folder = folder / "state", .Content = folder / "content", .UserName = "ann", .Password = "secret"};
  std::unique_ptr<GameServer> server = std::make_unique<GameServer>(settings);
  PostedWork work;
  HttpClient client{[this](auto posted) { work.Post(std::move(posted)); }};
};
