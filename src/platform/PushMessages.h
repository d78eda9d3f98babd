#pragma once
#include <functional>
#include <map>
#include <string>

// Messages that the makers send to the players' devices, also while the game isn't running.
class PushMessages {
 public:
  struct Message {
    std::string Id;  // the same when it comes a second time
    std::map<std::string, std::string> Data;
  };
  using Received = std::function<void(const Message& message)>;  // on any thread

  virtual ~PushMessages() = default;
  // Messages for all players. The service asks the player for whatever must be allowed.
  virtual void Subscribe(const std::string& topic, Received received) = 0;
};
