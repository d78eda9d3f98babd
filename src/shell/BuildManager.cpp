#include "shell/BuildManager.h"

#include "shell/GameManager.h"

static BuildInfo& Kept() {
  static BuildInfo info;
  return info;
}

const BuildInfo& BuildManager::Info() { return Kept(); }

void BuildManager::SetInfo(::BuildInfo info) {
  GameManager::DebugMode = info.DebugMode;
  GameManager::CheatMode = info.CheatMode;
  GameManager::UseDevelopmentAppDb = info.UseDevelopmentAppDb;
  Kept() = std::move(info);
}
