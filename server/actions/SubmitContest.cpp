#include "base/io/WholeFile.h"
#include "messages/PhotoText.h"
#include "server/GameServer.h"
#include "server/Tables.h"
#include "server/Tokens.h"
#include "server/actions/Actions.h"
#include "server/contests/ContestResults.h"
#include "server/contests/Contests.h"

namespace {

// Looks are taken until there is a result: dressing takes time. Whoever begins before a contest has ended early may still enter, and
// a game that sends its first look again has had no answer.
bool IsTaken(const SubmitContestRequest& look, const Call& call, World& world) {
  const bool isFirst = look.record_id == 0;
  const Contests contests(call, world);
  const auto running = isFirst ? contests.FindPlanned(look.contest_id) : contests.Find(look.contest_id);
  if (!running || running->Status == ContestStatus::NONE) return false;
  return running->Status != ContestStatus::FINISHED || (isFirst && FindEntry(world.Memory, look.contest_id, look.device_id));
}

// False when a later one is there already. One that was taken in the future was so by a clock that has been set right since.
bool IsLatest(int record, const std::string& taken, SQLite::ISQLiteConnection& memory) {
  constexpr auto note = "insert into looks_taken (record_id, taken) values (?, ?) "
                        "on conflict do update set taken = excluded.taken where taken <= excluded.taken or taken > ?";
  return memory.Execute(note, record, taken, DateTime::Now().ToIso()) == 1;
}

// A new look counts; one that is sent again for want of an answer doesn't.
ContestEntry Enter(const SubmitContestRequest& look, const std::string& photo, World& world) {
  SQLite::Transaction transaction(world.Memory);
  const bool isFirst = AddEntry(world.Memory, look.contest_id, look.device_id);
  ContestEntry entry = *FindEntry(world.Memory, look.contest_id, look.device_id);
  if (!IsLatest(entry.record_id, look.taken, world.Memory)) return entry;
  const auto file = world.Settings.Folder / "entries" / entry.PhotoName();
  if (isFirst || (look.record_id != 0 && (entry.outfit != look.meta || ReadWholeFile(file) != photo))) ++entry.looks;
  entry.player_name = look.user_name;
  entry.outfit = look.meta;
  world.Memory.Update(entry);
  Judge(entry, world);
  WriteWholeFile(file, photo);
  transaction.Commit();
  return entry;
}

}  // namespace

Answer SubmitContest(const Call& call, World& world) {
  const auto look = call.As<SubmitContestRequest>();
  const std::string photo = FromPhotoText(look.image_data);
  SubmitContestReply reply;
  const bool isNamed = !look.device_id.empty() && look.user_name.size() <= PlayerName::Longest;
  if (!isNamed || photo.empty() || !JsonText(look.meta).Root().Read(reply.data.meta)) return JsonAnswer(SubmitContestReply{});
  if (!MaySpeakFor(world.Memory, call.Header("Authorization"), look.device_id)) return ErrorAnswer(403, "this is somebody else's entry");
  if (!IsTaken(look, call, world)) return JsonAnswer(SubmitContestReply{});
  const ContestEntry entry = Enter(look, photo, world);
  reply.success = "1";
  reply.data.contest_id = entry.contest_id;
  reply.data.server_record_id = entry.record_id;
  reply.data.submitted_path = PhotoPath(entry);
  reply.data.submitted_count = entry.looks;
  return JsonAnswer(reply);
}
