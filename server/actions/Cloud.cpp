#include "messages/Cloud.h"

#include "base/Format.h"
#include "server/CloudTree.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"
#include "server/contests/Guests.h"

namespace {

bool IsPlayer(const std::string& id) { return id.size() >= 3 && id.find_first_of("/.#$[]") == id.npos; }

// False when this one has come before, or a later one of the same game. It writes first, so that another server waits for its turn.
bool IsNext(SQLite::ISQLiteConnection& memory, const CloudUpdateRequest& request) {
  constexpr auto count = "insert into cloud_senders (sender, number) values (?, ?) "
                         "on conflict do update set number = excluded.number where number < excluded.number";
  return memory.Execute(count, request.player_id + "/" + request.sender, request.number) == 1;
}

std::string LastUpdateOf(SQLite::ISQLiteConnection& memory, const std::string& player) {
  const auto last = memory.Table<CloudLast>().Where<&CloudLast::player>(player).FirstOrDefault();
  return last ? last->name : std::string(CloudUpdateRequest::None);
}

// False when another game of this player has changed the record since this one has read it.
bool Follows(SQLite::ISQLiteConnection& memory, const CloudUpdateRequest& request) {
  const std::string last = LastUpdateOf(memory, request.player_id);
  if (last != CloudUpdateRequest::None && last != request.after && !last.starts_with(request.sender + " ")) return false;
  CloudLast now;
  now.player = request.player_id, now.name = Format("{0} {1}", request.sender, request.number);
  memory.Insert(now, "or replace");
  return true;
}

// Whoever looks at a player for whom nobody has spoken yet doesn't get him by that.
bool IsSomebodyElses(const Call& call, World& world, const std::string& player) {
  const bool isOwned = world.Memory.Table<PlayerOwner>().Where<&PlayerOwner::id>(player).Count() > 0;
  return isOwned && !MaySpeakFor(world.Memory, call.Header("Authorization"), player);
}

}  // namespace

Answer UpdateCloudRecord(const Call& call, World& world) {
  const auto request = call.As<CloudUpdateRequest>();
  if (!IsPlayer(request.player_id)) return ErrorAnswer(400, "no such player");
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), request.player_id))
    return ErrorAnswer(CloudUpdateRequest::Overtaken, "somebody else has this record");  // maybe since she has a new password
  const JsonText changes(request.changes);
  SQLite::Transaction together(world.Memory);
  if (!IsNext(world.Memory, request)) return JsonAnswer(CloudUpdateReply{});
  if (!Follows(world.Memory, request)) return ErrorAnswer(CloudUpdateRequest::Overtaken, "another game has gone on");
  if (!UpdateCloud(world.Memory, request.player_id, changes.Root()))
    return ErrorAnswer(400, "these changes can't be stored");
  together.Commit();
  return JsonAnswer(CloudUpdateReply{});
}

// Everybody who is signed in may look at a player's profile. The rest of her record, such as receipts, is hers alone.
Answer ReadCloudRecord(const Call& call, World& world) {
  const auto request = call.As<CloudReadRequest>();
  const auto guest = FindGuest(request.player_id);
  if (!guest && !IsPlayer(request.player_id)) return ErrorAnswer(400, "no such player");
  const std::string profile = guest ? ProfileOf(*guest, call, world) : "";  // which takes a while, and nobody else waits for it
  const bool isOthers = !guest && IsSomebodyElses(call, world, request.player_id);
  SQLite::Transaction together(world.Memory);
  Answer answer{.Body = guest ? profile : ReadCloud(world.Memory, request.player_id)};
  if (isOthers) answer.Body = ProfileIn(answer.Body);
  answer.Headers.emplace_back(CloudUpdateRequest::LastUpdate, LastUpdateOf(world.Memory, request.player_id));
  together.Commit();
  return answer;
}
