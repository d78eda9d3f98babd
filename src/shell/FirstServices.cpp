#include "base/Log.h"
#include "inbox/InBoxService.h"
#include "inbox/PolljoyService.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UsedProductService.h"
#include "player/UserPreferenceService.h"
#include "player/signin/FirebaseAuthService.h"
#include "player/signin/SignInProviderService.h"
#include "rewards/AdMobService.h"
#include "shell/AppsFlyerService.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseCrashlyticsService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/FirebaseStorageService.h"
#include "shell/MobileNotificationService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "support/CustomerService.h"

namespace {

template <class T>
T& Make() {
  const auto service = std::make_shared<T>();
  Service<T>() = service;
  return *service;
}

// The order matters: some services act on the system as soon as they are made.
void CreateFirstServices() {
  Make<FirebaseRemoteConfigService>();
  Make<FirebaseStorageService>();
  Make<FirebaseCrashlyticsService>();
  LogInfo("[ServiceManager] creating UserPreferenceService");
  Make<UserPreferenceService>();
  LogInfo("[ServiceManager] created UserPreferenceService");
  Make<FirebaseDatabaseService>();
  Make<FirebaseAuthService>();
  Make<SignInProviderService>();
  Make<StatisticsService>().Init();
  Make<MobileNotificationService>();
  Make<AppsFlyerService>().Init(BuildManager::Info().AppsFlyerId, "");
  Make<UsedProductService>();
  Make<AdMobService>().Init();
  Make<InBoxService>();
  Make<PolljoyService>();
  Make<CustomerService>();
}

const bool isKnown = ServiceManager::BeginWith(CreateFirstServices);

}  // namespace
