#pragma once
#include <map>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "core/NotifyProperty.h"

// The player's whole saved state.
class UserData : public NotifyPropertyBase {
 public:
  std::string UserId, DisplayName;

  // Ids of products, each once.
  std::vector<int> OwenedProducts, RentedProducts, BookmarkedProducts;
  std::vector<int> EquippedProducts;  // the outfit that was saved last, with pose and expression

  OrderedMap<std::string, std::string> Settings;  // "true" and "false"

  // Contests entered, by their type.
  int JoinedFashionChallengeCount = 0, JoinedMakeupChallengeCount = 0, JoinedDailyChallengeCount = 0;

  std::map<std::string, std::vector<int>> UnlockedHintIdDic;  // bought hints, by stage: "Career12"

  // Earned and spent through UserDataService only.
  int Coin() const { return coin_; }
  int Gem() const { return gem_; }
  int Ticket() const { return ticket_; }
  void SetCoin(int amount) { coin_ = amount, OnPropertyChanged<&UserData::Coin>(); }
  void SetGem(int amount) { gem_ = amount, OnPropertyChanged<&UserData::Gem>(); }
  void SetTicket(int amount) { ticket_ = amount, OnPropertyChanged<&UserData::Ticket>(); }

  std::map<int, int> CollectionCards, SpinWheelSpins;  // by collection and by tier
  int StickerPoints() const { return stickerPoints_; }
  void SetStickerPoints(int points) { stickerPoints_ = points, OnPropertyChanged<&UserData::StickerPoints>(); }

  int UserLevel() const { return userLevel_; }
  void SetUserLevel(int level) { userLevel_ = level, OnPropertyChanged<&UserData::UserLevel>(); }

 private:
  int coin_ = 0, gem_ = 0, ticket_ = 0, stickerPoints_ = 0;
  int userLevel_ = 1;
};
