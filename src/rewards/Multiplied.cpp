#include "rewards/Multiplied.h"

#include <cmath>

#include "base/Parse.h"
#include "shell/ServiceManager.h"

int Multiplied(int amount, FirebaseRemoteConfigService::Tag rate) {
  const float read = ParseFloat(Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(rate)).value_or(0);
  return amount < 1 ? 0 : int(std::nearbyint((read == 0 ? 1 : read) * float(amount)));
}
