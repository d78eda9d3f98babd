#include "player/FirebaseDatabaseService.h"

#include "base/Json.h"
#include "player/ServerCloudDatabase.h"
#include "player/UserData.h"
#include "shell/GameManager.h"

FirebaseDatabaseService::FirebaseDatabaseService(std::shared_ptr<CloudDatabase> database)
    : database_(database ? std::move(database) : std::make_shared<ServerCloudDatabase>()) {}

void FirebaseDatabaseService::GetUserData(const std::string& userId, OnRead callBack) {
  GameManager::Log("Getting User data of " + userId);
  database_->Read(userId, [userId, callBack = std::move(callBack)](const std::string& json, const std::string& error) {
    const JsonText stored(json);
    const JsonKind kind = stored.Root().Kind();
    if (!error.empty() || (kind != JsonKind::Object && kind != JsonKind::Null)) {
      LogError("GetUserData: fail", error);
      return callBack(NetworkStatus::FAIL, nullptr);
    }
    const auto player = std::make_shared<UserData>(userId);
    player->Read(stored.Root());
    player->SetUserId(userId);
    callBack(NetworkStatus::SUCCESS, player);
  });
}

void FirebaseDatabaseService::SaveUserData(const std::string& userId, const std::string& json) {
  database_->Update(userId, "{\"\":" + json + "}");
}

void FirebaseDatabaseService::WhenStored(const std::string& userId, std::function<void()> action) {
  database_->WhenStored(userId, std::move(action));
}

void FirebaseDatabaseService::SaveUserDataPath(const std::string& userId, const std::vector<ChangedPaths::Update>& updates) {
  std::vector<OrderedMap<std::string, std::optional<std::string>>> parts;
  for (const auto& update : updates)
    for (auto& values = parts.emplace_back(); const auto& [path, text] : update) values.Set(path, text);
  database_->Update(userId, ToJson(parts));
}
