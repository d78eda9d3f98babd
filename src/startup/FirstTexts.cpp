#include <filesystem>

#include "base/Format.h"
#include "data/LocalizationService.h"
#include "engine/files/Content.h"
#include "player/UserPreferenceService.h"
#include "shell/FontManager.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"

// Until the player's texts have been fetched, the game speaks with those that came with it.
static void SpeakWithWhatIsHere() {
  const auto& language = LocalizationService::SelectedLanguage();
  const auto texts = ContentFile(Format("languages/{0}/language.db", language.Tag));
  if (!std::filesystem::exists(texts)) return;
  FontManager::Instance()->SetLanguage(language.SystemLanguage);
  Service<LocalizationService>() = std::make_shared<LocalizationService>(texts.string());
}

// Whoever has chosen no language yet begins in that of her device. Without a first screen nobody reads anything.
static const At<GameMoment::SceneIsMade> sceneIsMade([] {
  if (!GameManager::OpenFirstScreen) return;
  const auto preferences = Service<UserPreferenceService>().Get();
  if (!preferences->HasKey(UserPreferenceTag::Language))
    preferences->SetString(UserPreferenceTag::Language, LocalizationService::SystemLanguage().Tag);
  SpeakWithWhatIsHere();
});
