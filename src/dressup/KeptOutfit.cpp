#include "dressup/KeptOutfit.h"

#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"

static std::string KeyOf(const std::string& challenge) { return challenge + "_temp_wearing"; }

std::vector<int> KeptOutfit::Of(const std::string& challenge) { return Service<UserPreferenceService>()->GetList(KeyOf(challenge)); }
void KeptOutfit::Keep(const std::string& challenge, const std::vector<int>& worn) {
  Service<UserPreferenceService>()->SetList(KeyOf(challenge), worn);
}
void KeptOutfit::Forget(const std::string& challenge) { Service<UserPreferenceService>()->DeleteKey(KeyOf(challenge)); }
