#pragma once
#include <memory>
#include <string_view>

#include "base/Signal.h"

class HttpRequest;

// Judges what the game's server answers before the caller sees it: a call that the server failed at is sent again, and
// when it goes on failing the player is told.
class NetworkHandler : public Mortal {
 public:
  using Request = std::shared_ptr<HttpRequest>;

  int InternalRetryCount = 0;  // of all calls together; only reaching the limit sets it back
  static constexpr int MaxInternalRetry = 3;

  // For the screens. The first comes in a frame of its own; its request can be sent again with Send().
  Signal<Request> ServerFailed;
  Signal<> ServerAnswered;

  // False when the caller isn't to hear of this answer. It may hear of a later one, since the request keeps its handler.
  bool Accept(std::string_view tag, const Request& request);

 private:
  bool AcceptReply(const Request& request);
  void ReportFailure(const Request& request);
};
