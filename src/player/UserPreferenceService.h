#pragma once
#include <string>
#include <string_view>
#include <vector>

// Keys that several features share.
struct UserPreferenceTag {
  static constexpr std::string_view UserId = "UserId", AppleUserId = "AppleUserId", CanFeatureLock = "FeatureLock",
                                    PrimaryLogInProvider = "PrimaryLogInProvider", SoundEnabled = "SoundEnabled", Email = "Email";
};

// What the game keeps on this device: a switch, a text, a list of ids. Once closed, reading gives nothing and writing does
// nothing.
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
  void DeleteAll();  // at the end of a player's time on this device
};
