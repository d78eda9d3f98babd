#pragma once
#include <filesystem>
#include <initializer_list>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

// All that the server remembers: one SQLite file. May be asked from any thread.
class Database {
 public:
  using Row = std::vector<std::string>;  // a missing value reads as empty

  explicit Database(const std::filesystem::path& file);  // makes the tables that are missing
  ~Database();
  Database(const Database&) = delete;

  // Runs one statement with a value for each "?". Throws when it fails.
  std::vector<Row> Run(std::string_view sql, std::initializer_list<std::string_view> values = {});

 private:
  std::mutex mutex_;
  sqlite3* handle_ = nullptr;
};
