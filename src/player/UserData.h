#pragma once
#include <map>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "ui/NotifyProperty.h"

// The player's whole saved state.
class UserData : public NotifyPropertyBase {
 public:
  std::string UserId, DisplayName;

  // Ids of products, each once.
  std::vector<int> OwenedProducts, RentedProducts, BookmarkedProducts;

  OrderedMap<std::string, std::string> Settings;  // "true" and "false"

  // Contests entered, by their type.
  int JoinedFashionChallengeCount = 0, JoinedMakeupChallengeCount = 0, JoinedDailyChallengeCount = 0;

  std::map<std::string, std::vector<int>> UnlockedHintIdDic;  // bought hints, by stage: "Career12"

  int UserLevel() const { return userLevel_; }
  void SetUserLevel(int level) { userLevel_ = level, OnPropertyChanged<&UserData::UserLevel>(); }

 private:
  int userLevel_ = 1;
};
