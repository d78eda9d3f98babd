#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"

// The one way to pay the player. What a popup is to show is owed from this moment on, whatever becomes of the popup or the game;
// all else, such as clothes, is given at once.
//   PayOut(TransactionPlace::DailyBonus, {{RewardType::Coin, 100}, {RewardType::Gem, 2}});
// Some places offer films that make the reward larger, if they may. The action runs when the popup has closed.
void PayOut(TransactionPlace place, const std::vector<RewardData>& rewards, bool showVideo = false, std::function<void()> onClosed = {});

// Notes what the player has earned and is shown later.
void Owe(TransactionPlace place, const std::vector<RewardData>& rewards);

// Shows what was noted, and what an earlier run of the game didn't come to give.
void PayOutWhatIsOwed(std::optional<TransactionPlace> onlyFrom = {});

// Strikes one reward off the list of what the player is owed. False when it is no longer there: it has been given.
bool SettleReward(TransactionPlace place, const RewardData& reward);
