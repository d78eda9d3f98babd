#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"

// Needs no game to be running: tools and tests of lower layers use it too.
std::int64_t GameManager::MaxTicket() {
  return Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(FirebaseRemoteConfigService::Tag::MAX_TICKET).LongValue();
}
