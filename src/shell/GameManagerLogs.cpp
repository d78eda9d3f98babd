#include "base/Format.h"
#include "base/ThreadId.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"

// What needs no game to be running: tools and tests of lower layers use it too.

void GameManager::Log(std::string_view text) {
  if (DebugMode) LogInfo(Format("<color=yellow>{0}</color>:<color=cyan>{1}</color>", ThreadId(), text));
}
void GameManager::LogWarning(std::string_view text) {
  if (DebugMode) ::LogWarning(text);
}
void GameManager::LogError(std::string_view text) {
  if (DebugMode) ::LogError(text);
}

std::int64_t GameManager::MaxTicket() {
  return Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(FirebaseRemoteConfigService::Tag::MAX_TICKET).LongValue();
}
