#include "core/preferences/PreferencesDB.h"

#include "base/Format.h"
#include "base/Log.h"
#include "core/diagnostics/FileLogger.h"
#include "core/preferences/PreferencesRepair.h"
#include "core/preferences/PrefsKeyValue.h"
#include "data/sqlite/SQLiteConnection.h"

namespace Tovani::IO {

namespace {

// Sharing a file with another process takes room on the disk. Where there is none, this one has the file for itself.
std::shared_ptr<SQLite::SQLiteConnection> Open(const std::string& path) {
  auto file = std::make_shared<SQLite::SQLiteConnection>(path);
  try {
    file->Query("select 1 from sqlite_master");
  } catch (const SQLite::SQLiteException& error) {
    if (error.Result != SQLite::Result::IOError) return file;
    file = std::make_shared<SQLite::SQLiteConnection>(path);
    file->Query("PRAGMA locking_mode = EXCLUSIVE;");
  }
  return file;
}

}  // namespace

PreferencesDB& PreferencesDB::Instance() {
  static PreferencesDB& instance = *new PreferencesDB;
  return instance;
}

void PreferencesDB::OpenOrCreate(const std::string& path) {
  pathInfo_ = Data::PathInfo(path);
  try {
    connection_ = Open(path);
    if (!SetupDB()) Repair();
  } catch (...) {
    KeepForThisRun({});
    throw;
  }
}

bool PreferencesDB::SetupDB() {
  FileLogger::Log("PreferencesDB.SetupDB().");
  try {
    if (IsAnothers(*connection_)) return false;
    connection_->CreateTable<PrefsKeyValue>();
    // A journal in memory would be faster, but a game that is killed while it writes would leave a damaged file.
    connection_->Query("PRAGMA journal_mode = WAL;");
    connection_->Query("PRAGMA temp_store = MEMORY;");
    if (!SkipIntegrityCheck) return IsHealthy(*connection_) && TakesWrites(*connection_);
    FileLogger::Log("PreferencesDB skipping integrity check.");
    return true;
  } catch (const SQLite::SQLiteException& error) {
    if (!error.IsDamage() && error.Result != SQLite::Result::ReadOnly) throw;
    return false;
  }
}

void PreferencesDB::Repair() {
  const DateTime start = DateTime::Now();
  const auto rows = ReadableRows(*connection_, pathInfo_.FullPath);
  const DateTime read = DateTime::Now();
  LogWarning("The preferences file is damaged; " + std::to_string(rows.size()) + " settings can be read");
  try {
    connection_->Close();
    ReplaceDamagedFile(pathInfo_, rows);
    LogInfo(Format("Fix time:{0}:{1}", int((read - start).TotalMilliseconds()), int((DateTime::Now() - read).TotalMilliseconds())));
    connection_ = std::make_shared<SQLite::SQLiteConnection>(pathInfo_.FullPath);
  } catch (const std::exception& error) {
    LogException("Repairing the preferences file", error);  // the next start tries again
    KeepForThisRun(rows);
  }
}

void PreferencesDB::KeepForThisRun(const Settings& rows) {
  connection_ = std::make_shared<SQLite::SQLiteConnection>(":memory:");
  StoreRows(*connection_, rows);
}

void PreferencesDB::Close() {
  transaction_.reset();  // nobody has ended it
  if (const auto connection = std::exchange(connection_, nullptr)) Safely("When close", [&] { connection->Close(); });
}

void PreferencesDB::SetString(std::string_view key, std::string_view value) {
  if (connection_) connection_->Execute("insert or replace into prefs_key_value(key, string_value) values (?, ?)", key, value);
}

std::optional<std::string> PreferencesDB::Find(std::string_view key) {
  if (!connection_) return std::nullopt;
  return connection_->ExecuteScalar<std::optional<std::string>>("select string_value from prefs_key_value where key = ?", key);
}

bool PreferencesDB::HasKey(std::string_view key) {
  return connection_ && connection_->ExecuteScalar<bool>("select exists(select 1 from prefs_key_value where key = ?)", key);
}

void PreferencesDB::DeleteKey(std::string_view key) {
  if (connection_) connection_->Execute("delete from prefs_key_value where key = ?", key);
}

void PreferencesDB::DeleteAll() {
  if (!connection_) return;
  connection_->RunInTransaction([this] {
    connection_->DropTable<PrefsKeyValue>();
    connection_->CreateTable<PrefsKeyValue>();
  });
}

void PreferencesDB::BeginTransaction() {
  if (connection_ && !transaction_) transaction_ = std::make_shared<SQLite::Transaction>(*connection_);
}

void PreferencesDB::EndTransaction() {
  if (const auto transaction = std::exchange(transaction_, nullptr)) transaction->Commit();
}

}  // namespace Tovani::IO
