#include "player/StartMusic.h"

#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"

void StartMusic() {
  const auto player = Service<UserDataService>().Get();
  const auto preferences = Service<UserPreferenceService>().Get();
  const bool isOff = preferences->HasKey(UserPreferenceTag::SoundEnabled) && !preferences->GetBool(UserPreferenceTag::SoundEnabled);
  const auto sounds = SoundManager::Instance();
  sounds->CanPlaySound = player && player->UserData ? player->GetSetting("SOUND_EFFECT") : !isOff;
  sounds->PlayBackgroundMusic();
}
