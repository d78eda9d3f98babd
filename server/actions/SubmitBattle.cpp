#include "messages/Battles.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"

namespace {

// A player has one look in each battle: the last one.
int Store(const SubmitBattleRequest& request, SQLite::ISQLiteConnection& memory) {
  BattleEntry entry;
  entry.battle_id = request.battle_id, entry.player_id = request.device_id, entry.player_name = request.user_name;
  entry.score = request.score, entry.outfit = request.meta;
  SQLite::Transaction together(memory);
  memory.Execute("delete from battle_looks where battle_id = ? and player_id = ?", entry.battle_id, entry.player_id);
  memory.Insert(entry);
  const int id = memory.ExecuteScalar<int>("select last_insert_rowid()");
  together.Commit();
  return id;
}

}  // namespace

Answer SubmitBattle(const Call& call, World& world) {
  const auto request = call.As<SubmitBattleRequest>();
  ContestEntityEquipmentMeta outfit;
  const bool isLook = JsonText(request.meta).Root().Read(outfit) && !outfit.EquippedProducts.empty();
  const bool isNamed = !request.device_id.empty() && request.user_name.size() <= PlayerName::Longest;
  if (request.battle_id < 1 || !isNamed || !isLook) return JsonAnswer(SubmitBattleReply{});
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), request.device_id)) return ErrorAnswer(403, "this is somebody else's look");
  return JsonAnswer(SubmitBattleReply{.success = "1", .data = {Store(request, world.Memory)}});
}
