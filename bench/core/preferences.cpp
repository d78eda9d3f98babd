#include <benchmark/benchmark.h>
#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>

#include "base/Log.h"
#include "core/preferences/PreferencesDB.h"

// A setting read and written through the store, and by bare SQLite with statements compiled once, on the same kind of file
// with the same journal and locks.

namespace {

constexpr int Keys = 500;

struct Folder {
  std::filesystem::path path = std::filesystem::temp_directory_path() / ("preferences_bench." + std::to_string(getpid()));
  Folder() {
    SetLogVolume(LogVolume::Nothing);
    std::filesystem::remove_all(path);
    std::filesystem::create_directories(path);
    store.OpenOrCreate(path / "userPref.db");
    for (int i = 0; i < Keys; ++i) store.SetInt(KeyOf(i), i);
  }
  ~Folder() {
    store.Close();
    std::filesystem::remove_all(path);
  }
  static std::string KeyOf(int i) { return "dailyWatchedRentAdsCount" + std::to_string(i % Keys); }

  Tovani::IO::PreferencesDB store;
};

class Bare {
 public:
  Bare(const Folder& folder, const char* sql) {
    sqlite3_open_v2((folder.path / "userPref.db").c_str(), &db_, SQLITE_OPEN_READWRITE | SQLITE_OPEN_FULLMUTEX, nullptr);
    sqlite3_exec(db_, "PRAGMA journal_mode = WAL; PRAGMA temp_store = MEMORY;", nullptr, nullptr, nullptr);
    sqlite3_prepare_v2(db_, sql, -1, &statement_, nullptr);
  }
  ~Bare() {
    sqlite3_finalize(statement_);
    sqlite3_close(db_);
  }
  void Bind(int index, const std::string& text) {
    sqlite3_bind_text(statement_, index, text.data(), int(text.size()), SQLITE_TRANSIENT);
  }
  std::string Run() {
    std::string text;
    while (sqlite3_step(statement_) == SQLITE_ROW) text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, 0));
    sqlite3_reset(statement_);
    return text;
  }

 private:
  sqlite3* db_ = nullptr;
  sqlite3_stmt* statement_ = nullptr;
};

void ReadBare(benchmark::State& state) {
  Folder folder;
  folder.store.Close();
  Bare bare(folder, "select string_value from prefs_key_value where key = ?");
  for (int i = 0; auto _ : state) {
    bare.Bind(1, Folder::KeyOf(i++));
    benchmark::DoNotOptimize(bare.Run());
  }
}
void ReadPreference(benchmark::State& state) {
  Folder folder;
  for (int i = 0; auto _ : state) benchmark::DoNotOptimize(folder.store.GetString(Folder::KeyOf(i++), ""));
}

void WriteBare(benchmark::State& state) {
  Folder folder;
  folder.store.Close();
  Bare bare(folder, "insert or replace into prefs_key_value(key, string_value) values (?, ?)");
  for (int i = 0; auto _ : state) {
    bare.Bind(1, Folder::KeyOf(i));
    bare.Bind(2, std::to_string(i++));
    bare.Run();
  }
}
void WritePreference(benchmark::State& state) {
  Folder folder;
  for (int i = 0; auto _ : state) {
    folder.store.SetString(Folder::KeyOf(i), std::to_string(i));
    ++i;
  }
}

BENCHMARK(ReadBare);
BENCHMARK(ReadPreference);
BENCHMARK(WriteBare);
BENCHMARK(WritePreference);

}  // namespace
