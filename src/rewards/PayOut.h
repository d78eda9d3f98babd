#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"

// The one way to pay the player. What a popup is to show is owed from this moment on, whatever becomes of the popup or the game;
// all else, such as clothes, is given at once.
//   PayOut(TransactionPlace::DailyBonus, {{RewardType::Coin, 100}, {RewardType::Gem, 2}});
// Some places offer films that make the reward larger, if they may. The action runs when the popup has closed.
void PayOut(TransactionPlace place, const std::vector<RewardData>& rewards, bool showVideo = false, std::function<void()> onClosed = {});

// Notes what the player has earned and is shown later, under a name where it is to be found again: "Level_12".
void Owe(TransactionPlace place, const std::vector<RewardData>& rewards, const std::string& payment = "");

// What such a name begins with is a pack that its own screen opens.
constexpr std::string_view PackPayment = "Pack_";

// Shows what was noted, and what an earlier run of the game didn't come to give.
void PayOutWhatIsOwed(std::optional<TransactionPlace> onlyFrom = {});

void PayOutPayment(const std::string& payment, bool showVideo = false, std::function<void()> onClosed = {});  // if it is still owed

// Strikes what a popup has shown off the list of what the player is owed. False when it is no longer there: it has been given.
bool SettlePayment(const std::string& payment);
