#include "player/UserPreferenceService.h"

#include "base/Log.h"
#include "core/preferences/PreferencesDB.h"
#include "shell/ProjectPath.h"

using Tovani::IO::PreferencesDB;

// Without the file the game can still be played.
UserPreferenceService::UserPreferenceService() {
  const std::string folder = ProjectPath::SAVE_PATH();
  ProjectPath::CreateFolders({folder});
  const std::string file = folder + std::string(ProjectPath::USER_PREFS);
  Safely("Opening the preferences", [&] { PreferencesDB::Instance().OpenOrCreate(file); });
}

void UserPreferenceService::Close() { PreferencesDB::Instance().Close(); }

bool UserPreferenceService::HasKey(std::string_view key) const { return PreferencesDB::Instance().HasKey(key); }
int UserPreferenceService::GetInt(std::string_view key) const { return PreferencesDB::Instance().GetInt(key, 0); }
void UserPreferenceService::SetInt(std::string_view key, int value) { PreferencesDB::Instance().SetInt(key, value); }
void UserPreferenceService::SetBool(std::string_view key, bool value) { PreferencesDB::Instance().SetBool(key, value); }
void UserPreferenceService::DeleteKey(std::string_view key) { PreferencesDB::Instance().DeleteKey(key); }
void UserPreferenceService::DeleteAll() { PreferencesDB::Instance().DeleteAll(); }
bool UserPreferenceService::GetBool(std::string_view key) const { return PreferencesDB::Instance().GetBool(key); }
std::string UserPreferenceService::GetString(std::string_view key) const { return PreferencesDB::Instance().GetString(key, ""); }
void UserPreferenceService::SetString(std::string_view key, std::string_view value) {
  PreferencesDB::Instance().SetString(key, value);
}

std::vector<int> UserPreferenceService::GetList(std::string_view key) const {
  return PreferencesDB::Instance().GetArrayList<int>(key, {}).value_or(std::vector<int>());
}
void UserPreferenceService::SetList(std::string_view key, const std::vector<int>& list) {
  PreferencesDB::Instance().SetArrayList<int>(key, list);
}

