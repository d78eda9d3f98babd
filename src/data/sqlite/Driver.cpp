/*
 * Wraps SQLite's C functions one by one and turns their codes into Result and their text and bytes
 * into C++ types. A statement goes from Prepare2 through the Bind calls to Step, is read by the
 * Column calls while Step gives Row, and ends with Reset for another run or with Finalize. Most
 * failures come back as a Result for the caller to check, while Prepare2 throws.
 */
#include "data/sqlite/Driver.h"

#include <sqlite3.h>

#include "base/Log.h"

namespace SQLite3Driver {

Result SQLite3_BuiltInDriver::Open(const std::string& name, sqlite3*& db) {
  // Merely a note in the log: the name is still opened as a plain file name.
  if (name.find_first_of(";=") != std::string::npos) LogInfo("Could be a connection string");
  return Open(name, db, SQLite::ReadWrite | SQLite::Create);
}

Result SQLite3_BuiltInDriver::Open(const std::string& name, sqlite3*& db, int flags) {
  if (flags & SQLite::ConnectionString) throw std::invalid_argument("Connection string not supported");
  LogInfo("Opening the database " + name);
  // The flags go to SQLite unchanged, so the constants must keep its values. Even a failed open
  // usually leaves a handle in db, which has to be closed.
  return Result(sqlite3_open_v2(name.c_str(), &db, flags, nullptr));
}

// Gives Busy and leaves the connection open while statements on it are not finalized.
Result SQLite3_BuiltInDriver::Close(sqlite3* db) { return Result(sqlite3_close(db)); }
Result SQLite3_BuiltInDriver::BusyTimeout(sqlite3* db, int milliseconds) { return Result(sqlite3_busy_timeout(db, milliseconds)); }
// A running total: 40 before a statement and 43 after it mean 3 changed rows, those changed by
// triggers included.
std::int64_t SQLite3_BuiltInDriver::Changes(sqlite3* db) { return sqlite3_total_changes64(db); }
// Copied at once, because SQLite may overwrite its message on the next call.
std::string SQLite3_BuiltInDriver::GetErrmsg(sqlite3* db) { return sqlite3_errmsg(db); }
bool SQLite3_BuiltInDriver::IsInTransaction(sqlite3* db) { return !sqlite3_get_autocommit(db); }

sqlite3_stmt* SQLite3_BuiltInDriver::Prepare2(sqlite3* db, std::string_view sql) {
  sqlite3_stmt* statement = nullptr;
  // The length is passed because a view need not end in a zero. Just the first statement in the
  // text is compiled, and blank text gives OK with a null statement. The caller must finalize the
  // result.
  const auto code = Result(sqlite3_prepare_v2(db, sql.data(), int(sql.size()), &statement, nullptr));
  if (code != Result::OK) throw SQLite::SQLiteException(code, GetErrmsg(db));
  return statement;
}

Result SQLite3_BuiltInDriver::Step(sqlite3_stmt* statement) { return Result(sqlite3_step(statement)); }
Result SQLite3_BuiltInDriver::Reset(sqlite3_stmt* statement) {
  sqlite3_clear_bindings(statement);
  // An error here is the one from the last Step, not a failure to reset.
  return Result(sqlite3_reset(statement));
}
Result SQLite3_BuiltInDriver::Finalize(sqlite3_stmt* statement) { return Result(sqlite3_finalize(statement)); }

Result SQLite3_BuiltInDriver::BindNull(sqlite3_stmt* statement, int index) { return Result(sqlite3_bind_null(statement, index)); }
Result SQLite3_BuiltInDriver::BindInt64(sqlite3_stmt* statement, int index, std::int64_t value) {
  return Result(sqlite3_bind_int64(statement, index, value));
}
Result SQLite3_BuiltInDriver::BindDouble(sqlite3_stmt* statement, int index, double value) {
  return Result(sqlite3_bind_double(statement, index, value));
}
Result SQLite3_BuiltInDriver::BindText(sqlite3_stmt* statement, int index, std::string_view value) {
  // An empty view may hold a null pointer, which SQLite would bind as NULL, hence the "".
  // SQLITE_TRANSIENT makes SQLite copy the text, so the caller's buffer may go afterwards.
  return Result(sqlite3_bind_text64(statement, index, value.empty() ? "" : value.data(), value.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
}
Result SQLite3_BuiltInDriver::BindBlob(sqlite3_stmt* statement, int index, std::span<const std::uint8_t> value) {
  // A zero-length blob keeps empty bytes from turning into NULL.
  return Result(value.empty() ? sqlite3_bind_zeroblob(statement, index, 0)
                              : sqlite3_bind_blob64(statement, index, value.data(), value.size(), SQLITE_TRANSIENT));
}

int SQLite3_BuiltInDriver::ColumnCount(sqlite3_stmt* statement) { return sqlite3_column_count(statement); }
std::string_view SQLite3_BuiltInDriver::ColumnName(sqlite3_stmt* statement, int column) {
  // The view points into SQLite's memory, so copy the name if it must outlive the statement.
  return sqlite3_column_name(statement, column);
}
ColType SQLite3_BuiltInDriver::ColumnType(sqlite3_stmt* statement, int column) {
  return SQLite::ColType(sqlite3_column_type(statement, column));
}
std::int64_t SQLite3_BuiltInDriver::ColumnInt64(sqlite3_stmt* statement, int column) {
  // NULL reads as 0, so ask ColumnType first where the difference matters.
  return sqlite3_column_int64(statement, column);
}
double SQLite3_BuiltInDriver::ColumnDouble(sqlite3_stmt* statement, int column) { return sqlite3_column_double(statement, column); }

std::optional<std::string> SQLite3_BuiltInDriver::ColumnString(sqlite3_stmt* statement, int column) {
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  if (!text) return std::nullopt;
  // The length is asked for after the text, since fetching the text may convert the value and
  // change its size.
  return std::string(text, std::size_t(sqlite3_column_bytes(statement, column)));
}

std::vector<std::uint8_t> SQLite3_BuiltInDriver::ColumnByteArray(sqlite3_stmt* statement, int column) {
  const auto* bytes = static_cast<const std::uint8_t*>(sqlite3_column_blob(statement, column));
  // SQLite gives a null pointer for NULL and for an empty blob, so both become an empty vector.
  return {bytes, bytes + (bytes ? sqlite3_column_bytes(statement, column) : 0)};
}

}  // namespace SQLite3Driver
