#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Json.h"
#include "messages/Arguments.h"
#include "server/OpenFile.h"

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

// What a client asks for. The game sends the parameters of its GET calls as headers.
struct Call {
  std::string Method, Path;  // the path without its escapes, from "/" on
  HttpHeaders Headers;
  std::string Body;

  std::string Header(std::string_view name) const;  // empty when it is missing

  // What an action is asked with: As<UserNameRequest>()
  template <class Request>
  Request As() const {
    const JsonText posted(Body);
    return RequestFrom<Request>([&](std::string_view name) {
      std::string text;
      return posted.Root()[name].Read(text) ? text : Header(name);
    });
  }
};

// What it gets. The game takes anything from 400 on for a fault of the network and an empty body for a failure,
// so "there is none" is said with 200 and "null" or an empty list.
struct Answer {
  int Status = 200;
  std::string Body;
  HttpHeaders Headers = {{"Content-Type", "application/json"}};
  OpenFile File;  // instead of a body
};

template <class Reply>
Answer JsonAnswer(const Reply& reply) { return {.Body = ToJson(reply)}; }
Answer ErrorAnswer(int status, std::string_view why);
