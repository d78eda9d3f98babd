#include "messages/Cloud.h"

#include "server/CloudTree.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"
#include "server/contests/Guests.h"

namespace {

bool IsPlayer(const std::string& id) { return id.size() >= 3 && id.find_first_of("/.#$[]") == id.npos; }

// False when this one has come before, or a later one of the same game.
bool IsNext(SQLite::ISQLiteConnection& memory, const CloudUpdateRequest& request) {
  const auto last = memory.Table<CloudSender>().Where<&CloudSender::sender>(request.sender).FirstOrDefault();
  if (last && last->number >= request.number) return false;
  CloudSender sender;
  sender.sender = request.sender, sender.number = request.number;
  memory.Insert(sender, "or replace");
  return true;
}

}  // namespace

Answer UpdateCloudRecord(const Call& call, World& world) {
  const auto request = call.As<CloudUpdateRequest>();
  if (!IsPlayer(request.player_id)) return ErrorAnswer(400, "no such player");
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), request.player_id)) return ErrorAnswer(403, "this is somebody else's record");
  const JsonText changes(request.changes);
  SQLite::Transaction together(world.Memory);
  if (!IsNext(world.Memory, request)) return JsonAnswer(CloudUpdateReply{});
  if (changes.Root().Kind() != JsonKind::Object || !UpdateCloud(world.Memory, request.player_id, changes.Root()))
    return ErrorAnswer(400, "these changes can't be stored");
  together.Commit();
  return JsonAnswer(CloudUpdateReply{});
}

// Everybody who is signed in may look: profiles show other players.
Answer ReadCloudRecord(const Call& call, World& world) {
  const auto request = call.As<CloudReadRequest>();
  if (const auto guest = FindGuest(request.player_id)) return {.Body = ProfileOf(*guest, NewestCatalogue(world.Settings.Content))};
  return IsPlayer(request.player_id) ? Answer{.Body = ReadCloud(world.Memory, request.player_id)} : ErrorAnswer(400, "no such player");
}
