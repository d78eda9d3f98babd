#include "shell/BuildManager.h"

#include "shell/GameManager.h"

void BuildManager::SetInfo(::BuildInfo info) {
  GameManager::DebugMode = info.DebugMode;
  GameManager::CheatMode = info.CheatMode;
  GameManager::UseDevelopmentAppDb = info.UseDevelopmentAppDb;
  info_ = std::move(info);
}
