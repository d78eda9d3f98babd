#include <algorithm>
#include <random>

#include "base/io/WholeFile.h"
#include "messages/Battles.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

namespace {

std::size_t Draw(std::size_t count) {
  thread_local std::mt19937 generator(std::random_device{}());
  return std::uniform_int_distribution<std::size_t>(0, count - 1)(generator);
}

// Those that stand in the cloud's battles.json, and the last hundred that others have sent in.
std::vector<BattleLook> Opponents(int battle, const std::string& account, World& world) {
  std::vector<BattleLook> looks;
  JsonText(ReadWholeFile(world.Settings.Cloud / "battles.json").value_or("")).Root().Read(looks);
  std::erase_if(looks, [&](const BattleLook& look) { return look.BattleId != battle; });
  constexpr auto others = "select * from battle_looks where battle_id = ? and player_id not in (select id from owners where account = ?) "
                          "order by record_id desc limit 100";
  for (const auto& entry : world.Memory.Query<BattleEntry>(others, battle, account)) {
    looks.push_back({battle, entry->record_id, entry->player_id, entry->player_name, entry->score, {}});
    JsonText(entry->outfit).Root().Read(looks.back().EquipmentMeta);
  }
  return looks;
}

}  // namespace

// As often as the game wants it, somebody comes whom the player beats; else it may be anybody. So a better look wins more often.
Answer PickBattleRecord(const Call& call, World& world) {
  const auto request = call.As<PickBattleRequest>();
  auto looks = Opponents(request.battle_id, AccountOf(world.Memory, call.Header("Authorization")), world);
  if (looks.empty()) return {.Body = "null"};
  const auto better = std::ranges::partition(looks, [&](const BattleLook& look) { return look.Score <= request.score; });
  const auto beaten = std::size_t(better.begin() - looks.begin());
  const bool wins = beaten > 0 && int(Draw(100)) < request.win_rate;
  return JsonAnswer(looks[Draw(wins ? beaten : looks.size())]);
}
