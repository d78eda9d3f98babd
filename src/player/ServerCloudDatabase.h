#pragma once
#include <deque>
#include <memory>
#include <string>

#include "base/RandomId.h"
#include "base/Ref.h"
#include "engine/http/HttpClient.h"
#include "platform/CloudDatabase.h"
#include "player/WaitingUpdates.h"

// The cloud database on the game's own server. Updates wait in a file until the server has them, so that neither a lost
// connection nor the end of the game loses one. Belongs to the main thread.
class ServerCloudDatabase : public CloudDatabase, public Mortal {
 public:
  ServerCloudDatabase();
  void Update(const std::string& playerId, const std::string& changes) override;
  void Read(const std::string& playerId, OnRead onRead) override;

 private:
  struct Step {
    std::string text;  // an update as it is posted, or the id of the player whose node is read
    OnRead onRead = nullptr;
  };

  void SendNext();
  void Send(const Step& step);
  void Take(const HttpRequest& request);
  void GiveUpReading(const std::string& error);
  void ForgetFirst();

  WaitingUpdates waiting_;
  const std::string sender_ = RandomId();
  int updates_ = 0;
  std::deque<Step> steps_;
  bool isSending_ = false;
  HttpClient client_;
};
