#include "server/Tables.h"

#include "server/CloudTree.h"

void CreateTables(SQLite::ISQLiteConnection& memory) {
  memory.Query("pragma busy_timeout = 5000");
  memory.Query("pragma journal_mode = wal");  // each change waits once for the disk, not three times
  memory.CreateTable<KnownToken>();
  memory.CreateTable<PlayerOwner>();
  memory.CreateTable<PlayerName>();
  memory.CreateTable<CloudLeaf>();
  memory.CreateTable<CloudSender>();
  memory.CreateTable<EmailLogin>();
  memory.CreateTable<SignedInPlayer>();
  memory.CreateTable<PollAnswer>();
  memory.CreateTable<BattleEntry>();
  memory.CreateTable<ContestEntry>();
  memory.CreateTable<ContestVote>();
}

// One statement, since another server may be adding the same. Numbers begin where those of the catalogue's looks can't come.
bool AddEntry(SQLite::ISQLiteConnection& memory, int contest, const std::string& player) {
  constexpr auto add = "insert into contest_entries (record_id, contest_id, player_id, entered) "
                       "select (select max(1000000, ifnull(max(record_id), 0)) + 1 from contest_entries), ?, ?, ? "
                       "where not exists (select 1 from contest_entries where contest_id = ? and player_id = ?)";
  return memory.Execute(add, contest, player, DateTime::Now(), contest, player) == 1;
}

std::shared_ptr<ContestEntry> FindEntry(SQLite::ISQLiteConnection& memory, int contest, const std::string& player) {
  constexpr auto find = "select * from contest_entries where contest_id = ? and player_id = ?";
  return SQLite::FirstOrDefault(memory.Query<ContestEntry>(find, contest, player));
}
