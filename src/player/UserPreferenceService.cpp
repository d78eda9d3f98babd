#include "player/UserPreferenceService.h"

#include "base/Contains.h"
#include "base/Format.h"
#include "base/Log.h"
#include "core/preferences/PreferencesDB.h"
#include "player/UserDataService.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"

using Tovani::IO::PreferencesDB, Tovani::IO::PreferencesDef;

namespace {

// Those that stand in the record of whoever plays.
class PlayerPreferences : public PreferencesDef {
 public:
  void SetString(std::string_view key, std::string_view value) override { Set(key, std::string(value)); }
  void Delete(std::string_view key) { Set(key, std::nullopt); }
  bool HasKey(std::string_view key) override { return Find(key).has_value(); }

 protected:
  std::optional<std::string> Find(std::string_view key) override {
    const auto player = KnownPlayer();
    const std::string* text = player ? player->Preferences.Find(std::string(key)) : nullptr;
    return text ? std::optional(*text) : std::nullopt;
  }

 private:
  static void Set(std::string_view key, std::optional<std::string> text) {
    if (const auto player = KnownPlayer()) player->SetPreference(std::string(key), std::move(text));
    else LogWarning(Format("Nobody plays whose {0} could be kept", key));
  }
} ofPlayer;

bool IsDevices(std::string_view key) { return Contains(UserPreferenceTag::All, key); }

PreferencesDef& StoreOf(std::string_view key) {
  if (IsDevices(key)) return PreferencesDB::Instance();
  return ofPlayer;
}

}  // namespace

// Without the file the game can still be played.
UserPreferenceService::UserPreferenceService() {
  const std::string folder = ProjectPath::SAVE_PATH();
  ProjectPath::CreateFolders({folder});
  const std::string file = folder + std::string(ProjectPath::USER_PREFS);
  Safely("Opening the preferences", [&] { PreferencesDB::Instance().OpenOrCreate(file); });
}

void UserPreferenceService::Close() { PreferencesDB::Instance().Close(); }

bool UserPreferenceService::HasKey(std::string_view key) const { return StoreOf(key).HasKey(key); }
int UserPreferenceService::GetInt(std::string_view key) const { return StoreOf(key).GetInt(key, 0); }
void UserPreferenceService::SetInt(std::string_view key, int value) { StoreOf(key).SetInt(key, value); }
bool UserPreferenceService::GetBool(std::string_view key) const { return StoreOf(key).GetBool(key); }
void UserPreferenceService::SetBool(std::string_view key, bool value) { StoreOf(key).SetBool(key, value); }
std::string UserPreferenceService::GetString(std::string_view key) const { return StoreOf(key).GetString(key, ""); }
void UserPreferenceService::SetString(std::string_view key, std::string_view value) { StoreOf(key).SetString(key, value); }
void UserPreferenceService::DeleteAll() { PreferencesDB::Instance().DeleteAll(); }

void UserPreferenceService::DeleteKey(std::string_view key) {
  if (IsDevices(key)) PreferencesDB::Instance().DeleteKey(key);
  else ofPlayer.Delete(key);
}

std::vector<int> UserPreferenceService::GetList(std::string_view key) const {
  return StoreOf(key).GetArrayList<int>(key, {}).value_or(std::vector<int>());
}
void UserPreferenceService::SetList(std::string_view key, const std::vector<int>& list) { StoreOf(key).SetArrayList<int>(key, list); }
