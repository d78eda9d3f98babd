#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;  // in the order in which they are sent

// What a server answered. Where no answer came, the status is 0.
struct HttpReply {
  int Status = 0;
  HttpHeaders Headers;
  std::string Body;

  bool IsSuccess() const { return (Status >= 200 && Status < 300) || Status == 304; }
  const std::string* Header(std::string_view name) const;  // the first one of that name, whatever the case; else null
};
