#pragma once
#include <functional>
#include <memory>
#include <string>

#include "platform/CloudDatabase.h"
#include "player/ChangedPaths.h"
#include "shell/NetworkManager.h"

class UserData;

// Reads and writes players' records in the cloud.
class FirebaseDatabaseService {
 public:
  explicit FirebaseDatabaseService(std::shared_ptr<CloudDatabase> database = nullptr);  // none: the one on the game's server

  // A player who isn't there yet has a new record. FAIL comes without one: whoever saved a new record then would lose the old.
  using OnRead = std::function<void(NetworkStatus status, std::shared_ptr<UserData> player)>;
  void GetUserData(const std::string& userId, OnRead callBack);

  void SaveUserData(const std::string& userId, const std::string& json);  // in place of all that was there
  void WhenStored(const std::string& userId, std::function<void()> action);  // all that was saved until now; never if it is refused
  void SaveUserDataPath(const std::string& userId, const std::vector<ChangedPaths::Update>& updates);  // all of them, or none

 private:
  std::shared_ptr<CloudDatabase> database_;
};
