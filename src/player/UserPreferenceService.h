#pragma once
#include <string>
#include <string_view>
#include <vector>

// The keys of what stays on this device: who plays here, and how the game is set up. Every other key is about the player.
struct UserPreferenceTag {
  static constexpr std::string_view UserId = "UserId", AppleUserId = "AppleUserId", CanFeatureLock = "FeatureLock",
                                    PrimaryLogInProvider = "PrimaryLogInProvider", SoundEnabled = "SoundEnabled", Email = "Email",
                                    DatabaseVersion = "required_appdb_version", Language = "selected_language",
                                    Figure = "stored_figure",  // that the packages here are made for
                                    NewProducts = "DailyNew";  // workers ask for these
  static constexpr std::string_view All[] = {UserId, AppleUserId, CanFeatureLock, PrimaryLogInProvider, SoundEnabled,
                                             Email, DatabaseVersion, Language, Figure, NewProducts};
};

// Small things that features remember under a key of their own: a switch, a text, a list of ids. What is about the player stands in
// her record and comes with her to every device; nobody else ever finds it. While nobody plays, reading that gives nothing and writing
// does nothing, as with all keys once this is closed.
class UserPreferenceService {
 public:
  UserPreferenceService();
  void Close();

  bool HasKey(std::string_view key) const;
  int GetInt(std::string_view key) const;  // 0 when there is none
  void SetInt(std::string_view key, int value);
  bool GetBool(std::string_view key) const;
  void SetBool(std::string_view key, bool value);
  std::string GetString(std::string_view key) const;
  void SetString(std::string_view key, std::string_view value);
  std::vector<int> GetList(std::string_view key) const;
  void SetList(std::string_view key, const std::vector<int>& list);
  void DeleteKey(std::string_view key);
  void DeleteAll();  // that stays on this device: at the end of a player's time here
};
