#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "engine/http/HttpClient.h"
#include "inbox/InBoxObject.h"
#include "messages/Arguments.h"
#include "messages/Polls.h"

class JsonView;

// Asks an outside service what it wants to know of this player, and sends the answers.
class PolljoyService : public Mortal {
 public:
  static std::string Tag();  // a short name of this device
  static bool IsGift(const InBoxPoll& poll);  // it asks nothing, and pays

  void Init() { StartSession(); }

  // The action is always answered. While the service doesn't know this device yet, only the last one who asked waits.
  using Fetched = std::function<void(bool success, const std::vector<InBoxPoll>& polls)>;
  void GetPoll(Fetched callBack);
  void SendPollResponse(const std::string& token, const std::string& response);

 private:
  using Answered = std::function<void(const JsonView& reply)>;  // nowhere when the service gave no good answer
  void StartSession();
  void Post(std::string_view what, const Arguments& fields, Answered answered);

  HttpClient client_;
  PollSession session_;
  bool isStarting_ = false;
  Fetched waiting_;
};
