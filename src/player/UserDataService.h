#pragma once
#include <map>
#include <memory>
#include <string>

#include "base/DateTime.h"
#include "player/UserData.h"

// Changes the player's record, on behalf of every feature.
class UserDataService : public NotifyPropertyBase {
 public:
  std::shared_ptr<::UserData> UserData;  // none before the player is loaded

  bool HasBookmarked(int productId) const;
  bool ToggleBookmark(int productId);  // true when it is bookmarked now

  bool GetSetting(const std::string& key);  // one that the player never touched is off, save for the sounds

  // A product worn in a submitted look is used until the player resets it.
  std::map<int, DateTime> UsedProductDic;
  bool HasUsed(int productId) const;
  DateTime GetUsedProductDate(int productId) const;
  void SetToUnusedProduct(int productId);
  static DateTime Unused() { return DateTime::Of(9999, 12, 31, 23, 59, 59); }  // stands for the date of a reset product
};
