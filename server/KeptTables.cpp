#include "server/KeptTables.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <fstream>

#include "base/Format.h"
#include "base/Log.h"
#include "server/Tables.h"

namespace {

using std::filesystem::path;

path Beside(const path& database, const char* what) { return database.string() + what; }

// Of several servers that start at once, one looks after the database at a time.
class Turn {
 public:
  explicit Turn(const path& lock) : handle_(::open(lock.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) { ::flock(handle_, LOCK_EX); }
  ~Turn() { ::close(handle_); }
  Turn(const Turn&) = delete;

 private:
  const int handle_;
};

void Protect(const path& file) {
  constexpr auto owner = std::filesystem::perms::owner_read | std::filesystem::perms::owner_write;
  if (!exists(file)) std::ofstream(file).close();
  std::filesystem::permissions(file, owner);
}

bool IsSound(const path& database) {
  try {
    SQLite::SQLiteConnection file(database.string());
    const bool isEmpty = file.ExecuteScalar<int>("select count(*) from sqlite_master") == 0;
    return !isEmpty && file.ExecuteScalar<std::string>("pragma quick_check(1)") == "ok";
  } catch (const SQLite::SQLiteException& error) {
    if (!error.IsDamage()) throw;
    return false;
  }
}

// From both ends up to a damaged page.
template <class Row>
int CopyRows(SQLite::ISQLiteConnection& from, SQLite::ISQLiteConnection& to) {
  int rows = 0;
  const std::string all = "select * from " + std::string(Row::TableName) + " order by ";
  const auto take = [&](const auto& row) { rows += to.Insert(*row, "or ignore"); };
  for (const std::string order : {"rowid desc", "rowid"})
    Safely("reading what is left", [&] { from.DeferredQuery<Row>(take, all + order); });
  return rows;
}

int CopyReadable(const path& damaged, const path& fresh) {
  int rows = 0;
  Safely("the server's database", [&] {
    SQLite::SQLiteConnection from(damaged.string()), to(fresh.string());
    CreateTables(to);
    SQLite::Transaction together(to);
    ForEachTable([&]<class Row>() { rows += CopyRows<Row>(from, to); });
    together.Commit();
  });
  return rows;
}

// A player's record that hasn't changed since the copy was made is whole there.
void FillGaps(const path& copy, const path& fresh) {
  Safely("the copy of the server's database", [&] {
    SQLite::SQLiteConnection to(fresh.string());
    to.Execute("attach ? as copy", copy.string());
    to.Execute("insert or ignore into cloud select leaf.* from cloud_last now join copy.cloud_last before using (player, name) "
               "join copy.cloud leaf on leaf.path > player || '/' and leaf.path < player || '0'");
  });
}

void SetAside(const path& database, const path& damaged) {
  for (const char* side : {"", "-wal", "-shm"}) {
    std::filesystem::remove(Beside(damaged, side));
    if (exists(Beside(database, side))) rename(Beside(database, side), Beside(damaged, side));
  }
}

void KeepCopy(const path& database, const path& copy) {
  const path next = Beside(copy, ".next");
  std::filesystem::remove(next);
  Protect(next);
  SQLite::SQLiteConnection(database.string()).Execute("vacuum into ?", next.string());
  rename(next, copy);
}

}  // namespace

void KeepSound(const path& database) {
  const Turn turn(Beside(database, ".lock"));
  const path damaged = Beside(database, ".damaged"), copy = Beside(database, ".copy");
  const bool isNew = !exists(database);
  if (!isNew && !IsSound(database)) {
    SetAside(database, damaged);
    Protect(database);
    const int rows = CopyReadable(damaged, database);
    LogError(Format("The server's database was damaged and is now {0}; {1} rows of it could be read", damaged.string(), rows));
    if (rows == 0 && exists(copy)) copy_file(copy, database, std::filesystem::copy_options::overwrite_existing);
    else if (exists(copy)) FillGaps(copy, database);
  }
  Protect(database);
  if (!isNew) return Safely("a copy of the server's database", [&] { KeepCopy(database, copy); });
  SQLite::SQLiteConnection file(database.string());
  CreateTables(file);  // whoever starts next would take an empty one for damaged
}
