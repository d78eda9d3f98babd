#include "DatabaseManager.h"
#include "base/Format.h"
#include "data/sqlite/ISQLiteConnection.h"

std::string DatabaseManager::exportQuery(std::string_view table, SQLite::ISQLiteConnection& connection) {
  constexpr int RowsInOne = 500;
  std::string columns, cells;
  for (const auto& column : connection.Query("select name from pragma_table_info(?)", table)) {
    const std::string name = Format("\"{0}\"", std::get<std::string>(column[0]));  // "order" and "group" are words of the language, too
    columns += (columns.empty() ? "" : ",") + name;
    cells += Format("{0}quote(cast(ifnull({1}, '') as text))", cells.empty() ? "" : " || ',' || ", name);
  }
  if (columns.empty()) throw std::invalid_argument("there is no table " + std::string(table));
  std::string statements;
  for (int count = 0; const auto& row : connection.Query(Format("select {0} from \"{1}\"", cells, table))) {
    const bool isFirst = count++ % RowsInOne == 0;
    if (isFirst) statements += Format("{0}INSERT INTO {1} ({2}) VALUES ", statements.empty() ? "" : ";\n", table, columns);
    statements += Format("{0}({1})", isFirst ? "" : ",", std::get<std::string>(row[0]));
  }
  return statements.empty() ? "" : statements + ";\n";
}
