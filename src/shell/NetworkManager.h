#pragma once
#include <functional>

#include "base/DateTime.h"
#include "engine/http/HttpClient.h"
#include "shell/SceneManager.h"

enum class NetworkStatus { SUCCESS, FAIL, UNKNOWN };

// Makes every call to the game's server.
class NetworkManager : public SceneManager<NetworkManager> {
 public:
  void AskFromTime(std::function<void(NetworkStatus, DateTime)> callBack);
  void OnCreated() override { BecomeInstance(); }

 private:
  HttpClient client_;
};
