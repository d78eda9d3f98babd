#include "core/preferences/PreferencesRepair.h"

#include <filesystem>
#include <optional>

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "core/preferences/PathInfo.h"
#include "core/preferences/PreferencesPages.h"
#include "core/preferences/PrefsKeyValue.h"
#include "data/sqlite/SQLiteConnection.h"

namespace Tovani::IO {

namespace {

constexpr const char* SideFiles[] = {"-wal", "-shm", "-journal"};

// Where the file ends amid a page, the rest of it reads as zeros, which no text has.
bool IsWhole(std::string_view text) { return text.find('\0') == text.npos; }

// What a query gives before it meets a damaged page.
template <class Receiver>
void ReadUntilDamage(SQLite::ISQLiteConnection& file, std::string_view sql, Receiver receive) {
  try {
    const auto take = [&](const auto& row) { if (!row->Key.empty() && IsWhole(row->Key) && IsWhole(row->StringValue)) receive(*row); };
    file.DeferredQuery<PrefsKeyValue>(take, sql);
  } catch (const std::exception& error) {
    LogWarning("The preferences file can't be read to its end: " + std::string(error.what()));
  }
}

void RemoveDatabase(const std::string& path) {
  std::filesystem::remove(path);
  for (const char* side : SideFiles) std::filesystem::remove(path + side);
}

void WriteFixFile(const std::string& path, const Settings& rows) {
  SQLite::SQLiteConnection fix(path);
  StoreRows(fix, rows);
  if (!IsHealthy(fix)) throw SQLite::SQLiteException(SQLite::Result::Corrupt, "the new preferences file is damaged, too");
  fix.Close();
}

}  // namespace

// The whole check: settings are found through an index, and the quick one doesn't compare it with the table.
bool IsHealthy(SQLite::ISQLiteConnection& file) {
  for (const auto& row : file.Query("PRAGMA integrity_check(1);"))
    for (const auto& cell : row)
      if (cell == SQLite::Value("ok")) return true;
  return false;
}

bool IsAnothers(SQLite::ISQLiteConnection& file) {
  const bool hasTables = file.ExecuteScalar<int>("select count(*) from sqlite_master") > 0;
  return hasTables && file.ExecuteScalar<int>("select count(*) from sqlite_master where name = 'prefs_key_value'") == 0;
}

bool TakesWrites(SQLite::ISQLiteConnection& file) {
  try {
    file.Query("begin immediate");
    file.Query("rollback");
    return true;
  } catch (const SQLite::SQLiteException& error) {
    if (error.Result != SQLite::Result::ReadOnly) throw;
    return false;
  }
}

// The table is read from both ends. What lies between two damaged pages is found one by one through the index of the keys,
// and what SQLite can't reach at all on the pages themselves.
Settings ReadableRows(SQLite::ISQLiteConnection& file, const std::string& path) {
  Settings rows;
  Safely("Reading a file that was cut short", [&] { file.Query("PRAGMA writable_schema = ON;"); });
  for (const char* order : {"rowid desc", "rowid"})  // the newest first: an interrupted write can leave a key twice
    ReadUntilDamage(file, std::string("select key, string_value from prefs_key_value order by ") + order,
                    [&](const PrefsKeyValue& row) { rows.emplace(row.Key, row.StringValue); });
  Settings keys;
  for (const char* order : {"key", "key desc"})
    ReadUntilDamage(file, std::string("select key from prefs_key_value order by ") + order,
                    [&](const PrefsKeyValue& row) { if (!rows.contains(row.Key)) keys.emplace(row.Key, ""); });
  for (const auto& [key, none] : keys) {
    try {
      const auto value = file.ExecuteScalar<std::optional<std::string>>("select string_value from prefs_key_value where key = ?", key);
      if (value && IsWhole(*value)) rows[key] = *value;
    } catch (const std::exception&) {
    }
  }
  rows.merge(RowsOnPages(ReadWholeFile(path).value_or("")));
  return rows;
}

void StoreRows(SQLite::ISQLiteConnection& file, const Settings& rows) {
  file.CreateTable<PrefsKeyValue>();
  file.RunInTransaction([&] {
    PrefsKeyValue row;
    for (const auto& [key, value] : rows) {
      row.Key = key;
      row.StringValue = value;
      file.Insert(row, "OR REPLACE");
    }
  });
}

void ReplaceDamagedFile(const Data::PathInfo& damaged, const Settings& rows) {
  const std::string fix = damaged.Combine("playerPrefs-fix.db");
  const std::string crash = damaged.Combine("playerPrefs_crash.db");
  try {
    WriteFixFile(fix, rows);  // rows that an interrupted repair left there are kept
  } catch (const SQLite::SQLiteException& error) {
    if (!error.IsDamage()) throw;
    RemoveDatabase(fix);
    WriteFixFile(fix, rows);
  }
  std::error_code taken;
  std::filesystem::create_hard_link(damaged.FullPath, crash, taken);
  for (const char* side : SideFiles) std::filesystem::remove(damaged.FullPath + side);  // they would be played into the new file
  std::filesystem::rename(fix, damaged.FullPath);
}

}  // namespace Tovani::IO
