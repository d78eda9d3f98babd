#pragma once
#include <memory>
#include <string>

namespace SQLite { class ISQLiteConnection; }

// Opens the game's own databases: the catalogue and the texts of one language.
class DatabaseConnection {
 public:
  std::shared_ptr<SQLite::ISQLiteConnection> Open(const std::string& path);  // made when it is missing; throws when it can't be or is damaged
  void Close();

  // Nothing without an open file. What must also end when an error comes between them is a SQLite::Transaction.
  void BeginTransaction();
  void EndTransaction();

 private:
  std::shared_ptr<SQLite::ISQLiteConnection> connection_;
};
