#include "server/Database.h"

#include <sqlite3.h>

#include <memory>
#include <stdexcept>

namespace {

constexpr std::string_view Tables[] = {
    "create table if not exists tokens (digest text primary key)",
    "create table if not exists players (id text primary key, name text not null)",
};

using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

void Check(sqlite3* handle, int result) {
  if (result != SQLITE_OK) throw std::runtime_error(handle ? sqlite3_errmsg(handle) : "there is no memory for a database");
}

Statement Prepare(sqlite3* handle, std::string_view sql, std::initializer_list<std::string_view> values) {
  sqlite3_stmt* made = nullptr;
  Check(handle, sqlite3_prepare_v2(handle, sql.data(), int(sql.size()), &made, nullptr));
  Statement statement(made, sqlite3_finalize);
  int place = 0;
  for (const auto value : values)
    Check(handle, sqlite3_bind_text(made, ++place, value.data(), int(value.size()), SQLITE_TRANSIENT));
  return statement;
}

Database::Row ReadRow(sqlite3_stmt* statement) {
  Database::Row row;
  for (int i = 0; i < sqlite3_column_count(statement); ++i) {
    const auto text = reinterpret_cast<const char*>(sqlite3_column_text(statement, i));
    row.emplace_back(text ? text : "", std::size_t(sqlite3_column_bytes(statement, i)));
  }
  return row;
}

}  // namespace

Database::Database(const std::filesystem::path& file) {
  const int result = sqlite3_open(file.c_str(), &handle_);
  try {
    Check(handle_, result);
    sqlite3_busy_timeout(handle_, 5000);  // another server of the same player may be writing
    for (const auto table : Tables) Run(table);
  } catch (...) {
    sqlite3_close(handle_);
    throw;
  }
}

Database::~Database() { sqlite3_close(handle_); }

std::vector<Database::Row> Database::Run(std::string_view sql, std::initializer_list<std::string_view> values) {
  std::lock_guard lock(mutex_);
  const Statement statement = Prepare(handle_, sql, values);
  std::vector<Row> rows;
  int result;
  while ((result = sqlite3_step(statement.get())) == SQLITE_ROW) rows.push_back(ReadRow(statement.get()));
  Check(handle_, result == SQLITE_DONE ? SQLITE_OK : result);
  return rows;
}
