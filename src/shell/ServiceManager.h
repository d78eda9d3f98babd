#pragma once
#include <atomic>
#include <memory>

#include "base/Require.h"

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

// The place of one service. Workers may go on using an old one while the main thread puts a new one in.
template <class Service>
class ServicePlace {
 public:
  std::shared_ptr<Service> Get() const { return service_.load(); }
  std::shared_ptr<Service> operator->() const {
    auto service = Get();
    Require(service != nullptr, "the service is there");
    return service;
  }
  explicit operator bool() const { return Get() != nullptr; }
  void operator=(std::shared_ptr<Service> service) { service_.store(std::move(service)); }

 private:
  std::atomic<std::shared_ptr<Service>> service_;
};

// The one instance of every service, made at the first question:
//   ServiceManager::Instance().StatisticsService->LogScreenVisit(...);
// Those that need a database or the player's record are put in later, by the start of the game; until then they are none.
class ServiceManager {
 public:
  static ServiceManager& Instance();
  static void Clear();  // the next question makes all of them anew

#define PLACE(Name) ServicePlace<::Name> Name;
  SERVICES(PLACE)
#undef PLACE

 private:
  ServiceManager() = default;
  void Create();
};

#undef SERVICES
