#include "shell/ServiceManager.h"

#include <mutex>

#include "player/UsedProductService.h"
#include "player/UserPreferenceService.h"
#include "shell/AppsFlyerService.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseCrashlyticsService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/FirebaseStorageService.h"
#include "shell/MobileNotificationService.h"
#include "shell/StatisticsService.h"

namespace {

std::recursive_mutex mutex;  // services ask for the registry while it is made
bool isBegun = false;
std::atomic<bool> isMade = false;

}  // namespace

ServiceManager& ServiceManager::Instance() {
  static ServiceManager& registry = *new ServiceManager;  // never freed: a worker may be asking during a restart
  if (isMade) return registry;
  std::lock_guard lock(mutex);
  if (!std::exchange(isBegun, true)) {
    registry.Create();
    isMade = true;
  }
  return registry;
}

void ServiceManager::Clear() {
  std::lock_guard lock(mutex);
  if (!isBegun) return;
  Instance().Forget();
  isBegun = isMade = false;
}

// The order matters: some services act on the system as soon as they are made.
void ServiceManager::Create() {
  FirebaseRemoteConfigService = std::make_shared<::FirebaseRemoteConfigService>();
  FirebaseStorageService = std::make_shared<::FirebaseStorageService>();
  FirebaseCrashlyticsService = std::make_shared<::FirebaseCrashlyticsService>();
  LogInfo("[ServiceManager] creating UserPreferenceService");
  UserPreferenceService = std::make_shared<::UserPreferenceService>();
  LogInfo("[ServiceManager] created UserPreferenceService");
  StatisticsService = std::make_shared<::StatisticsService>();
  StatisticsService->Init();
  MobileNotificationService = std::make_shared<::MobileNotificationService>();
  AppsFlyerService = std::make_shared<::AppsFlyerService>();
  AppsFlyerService->Init(BuildManager::Info().AppsFlyerId, "");
  UsedProductService = std::make_shared<::UsedProductService>();
}
