#pragma once
#include "engine/files/Folders.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"
#include "tests/TemporaryFolder.h"

// A registry with preferences of its own and nothing else that was there before.
struct NewRegistry {
  TemporaryFolder folder;

  NewRegistry() {
    Folders::Instance().PersistentData = folder;
    ServiceManager::Clear();
  }
  ~NewRegistry() {
    Service<UserPreferenceService>()->Close();
    ServiceManager::Clear();
  }
};
