#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace SQLite { class ISQLiteConnection; }

// Opens the game's own databases: the catalogue and the texts of one language.
class DatabaseConnection {
 public:
  // Made when it is missing. Throws when it can't be, is damaged, or has tables but not the one by which it is known.
  std::shared_ptr<SQLite::ISQLiteConnection> Open(const std::string& path, std::string_view table);
  void Close();

  // Nothing without an open file. What must also end when an error comes between them is a SQLite::Transaction.
  void BeginTransaction();
  void EndTransaction();

 private:
  std::shared_ptr<SQLite::ISQLiteConnection> connection_;
};
