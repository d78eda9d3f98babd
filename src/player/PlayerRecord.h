#pragma once
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

// What the player's records say about something, or none:  PlayerRecord<&UserDataService::BattleInfoDic>(BattleId)
template <auto Records, class Key>
auto PlayerRecord(const Key& key) {
  const auto player = Service<UserDataService>().Get();
  using Record = std::remove_reference_t<decltype((player.get()->*Records).begin()->second)>;
  if (!player) return Record();
  const auto& records = player.get()->*Records;
  const auto found = records.find(key);
  return found == records.end() ? Record() : found->second;
}
