#pragma once
#include "base/SharedPlace.h"

#define SERVICES(service)                                                                                                     \
  service(FirebaseRemoteConfigService) service(FirebaseStorageService) service(FirebaseDatabaseService)                       \
  service(FirebaseAuthService) service(FirebaseCrashlyticsService) service(SignInProviderService) service(UserPreferenceService) \
  service(AppDataService) service(UserDataService) service(ContestService) service(LocalizationService) service(InBoxService) \
  service(StatisticsService) service(MobileNotificationService) service(CareerService) service(RequestService)                \
  service(BattleService) service(DealService) service(IAPService) service(PolljoyService) service(LevelService)               \
  service(AppsFlyerService) service(CustomerService) service(EndlessTreasureService) service(EndlessVideoService)             \
  service(CollectionsService) service(LeaderboardService) service(SpinWheelService) service(UsedProductService)               \
  service(BookOfTreasureService) service(StickersService) service(IAPPackService) service(AdMobService)

#define DECLARE(Name) class Name;
SERVICES(DECLARE)
#undef DECLARE

// The one instance of every service, made at the first question:
//   ServiceManager::Instance().StatisticsService->LogEvent("startChallenge");
// Those that need a database or the player's record are put in later, by the start of the game; until then they are none.
// Any thread may ask.
class ServiceManager {
 public:
  static ServiceManager& Instance();
  static void Clear();  // the next question makes all of them anew

#define PLACE(Name) SharedPlace<::Name> Name;
  SERVICES(PLACE)
#undef PLACE

 private:
  ServiceManager() = default;
  void Create();
#define FORGET(Name) Name = nullptr;
  void Forget() { SERVICES(FORGET) }
#undef FORGET
};

#undef SERVICES
