#include "server/KeptTables.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <optional>
#include <set>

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

// What is missing of a page reads as zeros, and its rows as others than they were. Of a page that isn't there SQLite reads none.
void DropHalfPage(const path& database) {
  constexpr std::uintmax_t PageSize = 4096;
  const std::uintmax_t size = exists(database) ? file_size(database) : 0;
  if (size % PageSize > 0) resize_file(database, size - size % PageSize);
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

// A damaged file. SQLite reads nothing of one that has lost its end, unless it may be mended by hand.
struct Remains : SQLite::SQLiteConnection {
  explicit Remains(const path& file) : SQLiteConnection(file.string()) { Query("pragma writable_schema = on"); }
};

template <class Row> using Rows = std::vector<std::shared_ptr<Row>>;
using Keys = std::set<std::string>;

// The end of a long text has pages of its own. Where they are missing it is zeros, which no text has.
template <class Row>
bool IsWhole(const Row& row) {
  const auto hasZeros = [&](const SQLite::ColumnMapping& column) { return column.Read(row).ToText().find('\0') != std::string::npos; };
  return std::ranges::none_of(SQLite::MappingOf<Row>().Columns, hasZeros);
}

// All of a table, or what comes before a damaged page.
template <class Row>
Rows<Row> RowsOf(SQLite::ISQLiteConnection& from, std::string_view order) {
  Rows<Row> rows;
  Safely("reading what is left", [&] {
    const auto take = [&](std::shared_ptr<Row> row) {
      if (IsWhole(*row)) rows.push_back(std::move(row));
    };
    from.DeferredQuery<Row>(take, Format("select * from {0} order by {1}", Row::TableName, order));
  });
  return rows;
}

template <class Row>
const SQLite::ColumnMapping& KeyOf() { return SQLite::MappingOf<Row>().PrimaryKey(); }

// They stand in an index as well, which has pages of its own. None when those are damaged, too.
template <class Row>
std::optional<Keys> KeysOf(SQLite::ISQLiteConnection& from) {
  std::optional<Keys> keys;
  Safely("reading which rows there were", [&] {
    Keys all;
    for (const auto& cells : from.Query(Format("select {0} from {1}", KeyOf<Row>().Name, Row::TableName))) all.insert(cells[0].ToText());
    keys = std::move(all);
  });
  return keys;
}

// From both ends up to a damaged page. What lay there comes from the copy, unless it has been deleted since.
template <class Row>
void RepairTable(SQLite::ISQLiteConnection& from, SQLite::ISQLiteConnection& before, SQLite::ISQLiteConnection& to) {
  Rows<Row> rows = RowsOf<Row>(from, "rowid"), ending = RowsOf<Row>(from, "rowid desc"), copied = RowsOf<Row>(before, "rowid");
  const auto known = KeysOf<Row>(from);
  const auto key = [](const std::shared_ptr<Row>& row) { return KeyOf<Row>().Read(*row).ToText(); };
  if (known) std::erase_if(copied, [&](const auto& row) { return !known->contains(key(row)); });
  rows.insert(rows.end(), ending.rbegin(), ending.rend());
  rows.insert(rows.end(), copied.begin(), copied.end());
  Keys there;
  for (const auto& row : rows)
    if (there.insert(key(row)).second) to.Insert(*row, "or ignore");
}

void Repair(const path& damaged, const path& copy, const path& repaired) {
  std::filesystem::remove(repaired);
  Protect(repaired);
  Remains from(damaged), before(copy);
  SQLite::SQLiteConnection to(repaired.string());
  CreateTables(to);
  SQLite::Transaction together(to);
  ForEachTable([&]<class Row>() { RepairTable<Row>(from, before, to); });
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
  for (const path& file : {database, copy}) DropHalfPage(file);
  const bool isNew = !exists(database) && !exists(copy);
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
