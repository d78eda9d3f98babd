#include "base/Format.h"
#include "base/ThreadId.h"
#include "shell/GameManager.h"

// Apart from the rest, which brings the screens along: tools and tests of lower layers log too.

void GameManager::Log(std::string_view text) {
  if (DebugMode) LogInfo(Format("<color=yellow>{0}</color>:<color=cyan>{1}</color>", ThreadId(), text));
}
void GameManager::LogWarning(std::string_view text) {
  if (DebugMode) ::LogWarning(text);
}
void GameManager::LogError(std::string_view text) {
  if (DebugMode) ::LogError(text);
}
