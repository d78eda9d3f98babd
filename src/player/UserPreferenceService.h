#pragma once
#include <string>
#include <string_view>
#include <vector>

// What the game keeps on this device: a switch, a text, a list of ids. Once closed, reading gives nothing and writing does
// nothing.
class UserPreferenceService {
 public:
  UserPreferenceService();
  void Close();

  bool HasKey(std::string_view key) const;
  bool GetBool(std::string_view key) const;
  std::string GetString(std::string_view key) const;
  void SetString(std::string_view key, std::string_view value);
  std::vector<int> GetList(std::string_view key) const;
  void SetList(std::string_view key, const std::vector<int>& list);
};
