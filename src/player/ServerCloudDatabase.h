#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/RandomId.h"
#include "base/Ref.h"
#include "engine/http/HttpClient.h"
#include "platform/CloudDatabase.h"
#include "player/WaitingUpdates.h"

// The cloud database on the game's own server. Updates wait in a file until the server has them, so that neither a lost
// connection nor the end of the game loses one. Whoever plays in two games at once goes on with the one that saved first: what the
// other has changed since is dropped, and it must begin anew. Belongs to the main thread.
class ServerCloudDatabase : public CloudDatabase, public Mortal {
 public:
  inline static std::function<void()> OnOvertaken;

  ServerCloudDatabase();
  void Update(const std::string& playerId, const std::string& changes) override;
  void WhenStored(const std::string& playerId, std::function<void()> action) override;
  void Read(const std::string& playerId, OnRead onRead) override;

 private:
  struct Step {
    std::string text;  // an update as it is posted, or the id of the player whose node is read
    OnRead onRead = nullptr;
    std::vector<std::function<void()>> onStored = {};
    std::string Player() const;
  };

  void SendNext();
  void Send(const Step& step);
  void Take(const HttpRequest& request);
  void TryLater(float seconds);
  void GiveWay(const std::string& playerId);
  void GiveUpReading(const std::string& error);
  void ForgetFirst();
  void ForgetSent();

  WaitingUpdates waiting_;
  const std::string sender_ = RandomId();
  int updates_ = 0;
  std::map<std::string, std::string> known_;  // by player: the last update in the record when it was first read
  std::set<std::string> overtaken_;           // players whose record has gone on without this game
  std::deque<Step> steps_;
  bool isSending_ = false;
  HttpClient client_;
};
