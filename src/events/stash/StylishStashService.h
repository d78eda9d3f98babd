#pragma once
#include <functional>
#include <optional>

#include "core/NotifyProperty.h"
#include "events/stash/StylishStashTables.h"
#include "shop/Order.h"

// The player's box of gems: what she does fills it, one small price opens it.
class StylishStashService : public NotifyPropertyBase {
 public:
  enum class StylishStashActionEnum { None, EnterChallenge, NewItem, ClientRequest };

  // The action runs once, whether or not there is a box afterwards.
  void DownloadJson(std::function<void()> done);
  void Setup(StylishStashTables tables);

  bool EnableStylishStash = false;  // in this build, whatever the player's level
  bool IsThere() const;             // for this player, at her level

  const StylishStash* GetCurrentStylishStash() const { return current_; }  // none without tables
  void CheckAndUpdateStylishStash();  // the next one takes the place of one whose time is over
  TimeSpan GetRemainingTime() const;
  DateTime Ends() const;
  bool HasFirstReward() const;  // the gift of this one is still inside
  bool IsFull() const;
  bool CanBuy() const;

  // Fills it up to what it can hold. All that one frame brings is shown as one.
  static void AddStashGem(StylishStashActionEnum action);
  int AddStashGem(int gems);  // so many had room
  int GetGemEarnedPerAction(StylishStashActionEnum action) const;

  Order OrderOfGems() const;  // what a purchase brings now
  std::optional<Order> WhatIsSoldAs(const std::string& sku) const;
  void Deliver(const Order& order);

 private:
  struct Config { int unlockLevel = 3, gemEarnChallenge = 5, gemEarnPurchaseNewItem = 5, gemEarnClientRequest = 5; };

  const StylishStash* Find(int id) const;
  static Order OrderOf(const StylishStash& stash, int gems);
  void UpdateToNextStash();
  void ShowStashGemAnimation();

  std::vector<StylishStash> stashes_;
  Config config_;
  const StylishStash* current_ = nullptr;
  int newGems_ = 0;
};
