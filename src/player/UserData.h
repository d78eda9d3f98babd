#pragma once
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "ui/NotifyProperty.h"

// The player's whole saved state.
class UserData : public NotifyPropertyBase {
 public:
  // Ids of products, each once.
  std::vector<int> OwenedProducts, RentedProducts, BookmarkedProducts;

  OrderedMap<std::string, std::string> Settings;  // "true" and "false"

  int UserLevel() const { return userLevel_; }
  void SetUserLevel(int level) { userLevel_ = level, OnPropertyChanged<&UserData::UserLevel>(); }

 private:
  int userLevel_ = 1;
};
