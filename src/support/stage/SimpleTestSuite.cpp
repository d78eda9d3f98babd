#include "support/stage/SimpleTestSuite.h"

#include "base/Format.h"
#include "base/Log.h"
#include "data/sqlite/SQLiteConnection.h"

namespace {

std::string Quoted(std::string_view name) {
  std::string quoted = "\"";
  for (const char c : name) quoted += c == '"' ? "\"\"" : std::string(1, c);
  return quoted + "\"";
}

std::string Told(const std::vector<SQLite::Value>& row, const std::vector<std::string>& columns) {
  std::string text;
  for (std::size_t i = 0; i < row.size(); ++i) {
    const std::string name = i < columns.size() ? columns[i] : Format("col{0}", i);
    text += (i == 0 ? "" : ", ") + name + "=" + (row[i].IsNull() ? "<null>" : row[i].ToText());
  }
  return text;
}

void OrSay(const std::string& failure, const std::function<void()>& read) {
  try {
    read();
  } catch (const std::exception& error) {
    LogError(failure + ": " + error.what());
  }
}

void ReadTable(SQLite::ISQLiteConnection& connection, const std::string& name) {
  LogInfo("Table: " + name);
  std::vector<std::string> columns;
  OrSay(Format("  Failed to read schema for table '{0}'", name), [&] {
    for (const auto& column : connection.Query("PRAGMA table_info(" + Quoted(name) + ");")) columns.push_back(column.at(1).ToText());
  });
  OrSay(Format("  Failed to query table '{0}'", name), [&] {
    const auto rows = connection.Query("SELECT * FROM " + Quoted(name) + " LIMIT 10;");
    if (rows.empty()) LogInfo("  (no rows)");
    for (std::size_t i = 0; i < rows.size(); ++i) LogInfo(Format("  Row {0}: ", i) + Told(rows[i], columns));
  });
}

}  // namespace

void SimpleTestSuite::OpenAndCloseAllDatabases(const std::vector<std::string>& paths) {
  for (const std::string& path : paths)
    OrSay(path, [&] {
      SQLite::SQLiteConnection connection(path, SQLite::ReadWrite | SQLite::FullMutex);  // a missing file isn't made
      ReadDatabase(connection);
    });
}

void SimpleTestSuite::ReadDatabase(SQLite::ISQLiteConnection& connection) {
  OrSay("ReadDatabase: failed to list tables", [&] {
    const auto tables = connection.Query("SELECT name FROM sqlite_master WHERE type='table' AND name NOT LIKE 'sqlite_%' ORDER BY name;");
    if (tables.empty()) LogInfo("ReadDatabase: no tables found");
    for (const auto& table : tables) ReadTable(connection, table.at(0).ToText());
  });
}
