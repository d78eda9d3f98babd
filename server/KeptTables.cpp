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

// False when damage has ended it. What is there already stays.
template <class Row>
bool CopyRows(SQLite::ISQLiteConnection& from, SQLite::ISQLiteConnection& to, std::string_view order) {
  std::vector<std::shared_ptr<Row>> rows;
  bool isWhole = false;
  Safely("reading what is left", [&] {
    const auto take = [&](std::shared_ptr<Row> row) { rows.push_back(std::move(row)); };
    from.DeferredQuery<Row>(take, Format("select * from {0} order by {1}", Row::TableName, order));
    isWhole = true;
  });
  for (const auto& row : rows) to.Insert(*row, "or ignore");
  return isWhole;
}

// Each table from both ends up to a damaged page. What lay there comes from the copy, as it was at the last start.
void Repair(const path& damaged, const path& copy, const path& repaired) {
  std::filesystem::remove(repaired);
  Protect(repaired);
  SQLite::SQLiteConnection from(damaged.string()), before(copy.string()), to(repaired.string());
  CreateTables(to);
  SQLite::Transaction together(to);
  ForEachTable([&]<class Row>() {
    if (!CopyRows<Row>(from, to, "rowid desc") && !CopyRows<Row>(from, to, "rowid")) CopyRows<Row>(before, to, "rowid");
  });
  together.Commit();
  to.Query("pragma journal_mode = delete");  // all of it in one file
}

void SetAside(const path& database, const path& damaged) {
  for (const char* side : {"-shm", "-wal", ""}) {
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
  const path damaged = Beside(database, ".damaged"), copy = Beside(database, ".copy"), repaired = Beside(database, ".repaired");
  if (!exists(database) && exists(repaired)) rename(repaired, database);  // the last start was killed just before
  const bool isNew = !exists(database);
  if (!isNew && !IsSound(database)) {
    Repair(database, copy, repaired);
    SetAside(database, damaged);
    rename(repaired, database);
    LogError("The server's database was damaged. As it was, it is now " + damaged.string());
  }
  Protect(database);
  if (!isNew) return Safely("a copy of the server's database", [&] { KeepCopy(database, copy); });
  SQLite::SQLiteConnection file(database.string());
  CreateTables(file);  // whoever starts next would take an empty one for damaged
}
