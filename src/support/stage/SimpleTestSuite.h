#pragma once
#include "data/sqlite/ISQLiteConnection.h"

// Tells the log what database files hold: their tables, and the first rows of each. It changes none.
class SimpleTestSuite {
 public:
  static void OpenAndCloseAllDatabases(const std::vector<std::string>& paths);
  static void ReadDatabase(SQLite::ISQLiteConnection& connection);
};
