#include "server/Tables.h"

void CreateTables(SQLite::ISQLiteConnection& memory) {
  memory.Query("pragma busy_timeout = 5000");
  memory.Query("pragma journal_mode = wal");  // each change waits once for the disk, not three times
  ForEachTable([&]<class Row>() { memory.CreateTable<Row>(); });
  memory.Execute("create index if not exists entry_of_player on contest_entries (contest_id, player_id)");
  memory.Execute("create index if not exists best_of_contest on contest_standings (contest_id, standing)");
  for (const char* look : {"winner", "loser"})
    memory.Execute(std::string("create index if not exists votes_by_") + look + " on contest_votes (contest_id, " + look + ")");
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
