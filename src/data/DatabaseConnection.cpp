/*
 * Opens a database file, checks it before handing it out, and keeps the connection so that closing
 * and transactions act on the file opened last.
 */
#include "data/DatabaseConnection.h"

#include "base/Log.h"
#include "data/sqlite/SQLiteConnection.h"

std::shared_ptr<SQLite::ISQLiteConnection> DatabaseConnection::Open(const std::string& path, std::string_view table) {
  connection_ = std::make_shared<SQLite::SQLiteConnection>(path);
  // Setting journal_mode answers with a row, hence Query.
  for (const char* pragma : {"PRAGMA journal_mode;", "PRAGMA journal_mode = MEMORY;", "PRAGMA temp_store = MEMORY;"})
    connection_->Query(pragma);
  if (connection_->ExecuteScalar<std::string>("PRAGMA quick_check(1);") != "ok")
    throw SQLite::SQLiteException(SQLite::Result::Corrupt, path + " is damaged");
  const int tables = connection_->ExecuteScalar<int>("select count(*) from sqlite_master where type = 'table'");
  // A file without tables passes as new. One with five tables, none of them the expected one, is
  // refused.
  if (tables > 0 && connection_->ExecuteScalar<int>("select count(*) from sqlite_master where name = ?", table) == 0)
    throw SQLite::SQLiteException(SQLite::Result::Corrupt, path + " belongs to somebody else");
  return connection_;
}

void DatabaseConnection::Close() {
  // The member is emptied first, so a second Close finds nothing to do.
  if (const auto connection = std::exchange(connection_, nullptr))
    Safely("closing " + connection->DatabasePath(), [&] { connection->Close(); });
}

void DatabaseConnection::BeginTransaction() {
  if (connection_) connection_->BeginTransaction();
}

void DatabaseConnection::EndTransaction() {
  if (connection_) connection_->Commit();
}
