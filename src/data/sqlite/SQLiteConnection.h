#pragma once
#include <mutex>
#include <unordered_map>

#include "data/sqlite/ISQLiteConnection.h"

namespace SQLite {

constexpr int DefaultFlags = ReadWrite | Create | FullMutex;

// A database file opened with the engine linked into the game.
class SQLiteConnection : public ISQLiteConnection {
 public:
  explicit SQLiteConnection(std::string path, int flags = DefaultFlags, bool storeDateTimeAsTicks = false);
  ~SQLiteConnection() override;

  const std::string& DatabasePath() const override { return path_; }
  bool StoreDateTimeAsTicks() const override { return datesAsTicks_; }
  void Close() override;

  void BeginTransaction() override;
  void Commit() override;
  void Rollback() override;
  bool IsInTransaction();  // while another thread is in one, it waits for its end

 protected:
  void Read(std::string_view sql, Arguments args, const Visitor& visit) override;
  int Run(std::string_view sql, Arguments args) override;

 private:
  struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  using Statements = std::unordered_map<std::string, sqlite3_stmt*, TextHash, std::equal_to<>>;
  class Lease;

  void ForgetStatements();

  std::string path_;
  bool datesAsTicks_;
  std::recursive_mutex mutex_;
  sqlite3* db_ = nullptr;
  Statements idle_;  // compiled and ready to run again
  int depth_ = 0;    // of transactions
};

}  // namespace SQLite
