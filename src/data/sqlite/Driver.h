#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace SQLite {

enum class Result : std::int32_t {
  OK, Error, Internal, Perm, Abort, Busy, Locked, NoMem, ReadOnly, Interrupt, IOError, Corrupt, NotFound, Full, CannotOpen,
  LockErr, Empty, SchemaChngd, TooBig, Constraint, Mismatch, Misuse, NotImplementedLFS, AccessDenied, Format, Range, NonDBFile,
  Row = 100, Done
};

enum class ColType : std::int32_t { Integer = 1, Float, Text, Blob, Null };

// Any failure of the database, with SQLite's own code and message.
class SQLiteException : public std::runtime_error {
 public:
  SQLiteException(SQLite::Result code, const std::string& message) : std::runtime_error(message), Result(code) {}
  bool IsDamage() const { return Result == SQLite::Result::Corrupt || Result == SQLite::Result::NonDBFile; }

  SQLite::Result Result;
};

constexpr int ReadWrite = 0x2, Create = 0x4, FullMutex = 0x10000, ConnectionString = 0x04000000;

}  // namespace SQLite

namespace SQLite3Driver {

using SQLite::ColType;
using SQLite::Result;

// The database engine linked into the game, one call at a time. Parameters count from 1, columns from 0.
struct SQLite3_BuiltInDriver {
  static Result Open(const std::string& name, sqlite3*& db);
  static Result Open(const std::string& name, sqlite3*& db, int flags);
  static Result Close(sqlite3* db);
  static Result BusyTimeout(sqlite3* db, int milliseconds);
  static std::int64_t Changes(sqlite3* db);  // rows changed since the file was opened
  static std::string GetErrmsg(sqlite3* db);
  static bool IsInTransaction(sqlite3* db);  // a full disk ends one, whoever began it

  static sqlite3_stmt* Prepare2(sqlite3* db, std::string_view sql);  // throws SQLiteException
  static Result Step(sqlite3_stmt* statement);
  static Result Reset(sqlite3_stmt* statement);  // forgets what was bound, too
  static Result Finalize(sqlite3_stmt* statement);

  static Result BindNull(sqlite3_stmt* statement, int index);
  static Result BindInt64(sqlite3_stmt* statement, int index, std::int64_t value);
  static Result BindDouble(sqlite3_stmt* statement, int index, double value);
  static Result BindText(sqlite3_stmt* statement, int index, std::string_view value);
  static Result BindBlob(sqlite3_stmt* statement, int index, std::span<const std::uint8_t> value);

  static int ColumnCount(sqlite3_stmt* statement);
  static std::string_view ColumnName(sqlite3_stmt* statement, int column);
  static SQLite::ColType ColumnType(sqlite3_stmt* statement, int column);
  static std::int64_t ColumnInt64(sqlite3_stmt* statement, int column);
  static double ColumnDouble(sqlite3_stmt* statement, int column);
  static std::optional<std::string> ColumnString(sqlite3_stmt* statement, int column);
  static std::vector<std::uint8_t> ColumnByteArray(sqlite3_stmt* statement, int column);
};

// The database builder's name for it: here both are the same shared library.
using SQLite3_NativeDriver = SQLite3_BuiltInDriver;

}  // namespace SQLite3Driver
