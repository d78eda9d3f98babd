#include <gmock/gmock.h>
#include <unistd.h>

#include <clocale>
#include <filesystem>
#include <fstream>
#include <random>

#include "base/Format.h"
#include "base/io/WholeFile.h"
#include "core/preferences/PreferencesDB.h"
#include "core/preferences/PreferencesEngine.h"
#include "data/sqlite/SQLiteConnection.h"
#include "tests/FullDisk.h"
#include "tests/KillAmid.h"

using namespace Tovani::IO;
namespace fs = std::filesystem;

namespace {

constexpr int Rows = 400;
constexpr int PageSize = 4096;

std::string KeyOf(int i) { return "setting " + std::to_string(i); }
std::string ValueOf(int i) { return std::string(std::size_t(i % 90), 'x') + std::to_string(i); }

struct Preferences : testing::Test {
  fs::path folder = fs::temp_directory_path() / ("preferences." + std::to_string(getpid()));
  std::string path = folder / "userPref.db";
  PreferencesDB store;

  Preferences() {
    fs::remove_all(folder);
    fs::create_directories(folder);
  }
  ~Preferences() override {
    store.Close();
    fs::remove_all(folder);
  }

  void Fill() {
    SQLite::SQLiteConnection file(path);
    file.Execute("create table prefs_key_value(key varchar primary key not null, string_value varchar)");
    file.RunInTransaction([&] {
      for (int i = 0; i < Rows; ++i) file.Execute("insert into prefs_key_value values (?, ?)", KeyOf(i), ValueOf(i));
    });
  }
  void Overwrite(int position, int size) {
    std::fstream file(path, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(position);
    file << std::string(std::size_t(size), '\xAB');
  }
  // As after a backup that put back only one of the two files.
  void LeaveForeignLog() {
    const fs::path other = folder / "other.db";
    SQLite::SQLiteConnection file(other);
    file.Query("PRAGMA journal_mode = WAL;");
    file.Execute("create table notes(text varchar)");
    file.RunInTransaction([&] { for (int i = 0; i < Rows; ++i) file.Execute("insert into notes values (?)", ValueOf(i)); });
    fs::copy_file(other.string() + "-wal", path + "-wal");
  }
  // In the table a key stands before its value, in the index it stands alone.
  void LoseInIndex(int i) {
    std::ifstream file(path, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(file), {}};
    std::size_t at = bytes.find(KeyOf(i));
    if (bytes.compare(at + KeyOf(i).size(), ValueOf(i).size(), ValueOf(i)) == 0) at = bytes.find(KeyOf(i), at + 1);
    Overwrite(int(at), 1);
  }
  // How many settings are there, each with its own value.
  int Intact() {
    int count = 0;
    for (int i = 0; i < Rows; ++i) {
      const std::string value = store.GetString(KeyOf(i), "none");
      EXPECT_TRUE(value == "none" || value == ValueOf(i)) << value;
      count += value != "none";
    }
    return count;
  }
  bool Exists(const char* name) { return fs::exists(folder / name); }
};

}  // namespace

TEST_F(Preferences, KeepValuesAsTexts) {
  store.SetInt("early", 1);
  EXPECT_EQ(store.GetInt("early", 5), 5);
  store.OpenOrCreate(path);
  std::setlocale(LC_ALL, "de_DE.UTF-8");
  store.SetFloat("float", 1.5f);
  EXPECT_EQ(store.GetString("float", ""), "1.5");
  EXPECT_EQ(store.GetFloat("float", 0), 1.5f);
  std::setlocale(LC_ALL, "C");
  store.SetInt("int", -12);
  store.SetBool("bool", true);
  store.SetDateTime("date", DateTime::Of(2026, 3, 9, 17, 5, 9));
  store.SetDateTime("date", std::nullopt);
  store.SetArrayList<int>("list", std::vector{3, 7, 12});
  store.SetString("Int", "it's");

  store.Close();
  store.SetString("int", "ignored");
  EXPECT_EQ(store.GetString("int", "closed"), "closed");
  store.OpenOrCreate(path);
  EXPECT_EQ(store.GetInt("int", 0), -12);
  EXPECT_TRUE(store.GetBool("bool"));
  EXPECT_EQ(store.GetDateTime("date", {}), DateTime::Of(2026, 3, 9, 17, 5, 9));
  EXPECT_EQ(store.GetString("list", ""), "[3,7,12]");
  EXPECT_EQ(store.GetArrayList<int>("list", {}), (std::vector{3, 7, 12}));
  EXPECT_EQ((store.GetHashtable<std::map<std::string, int>>("list", {{}})), std::nullopt);
  EXPECT_EQ(store.GetString("Int", ""), "it's");

  store.DeleteKey("int");
  EXPECT_FALSE(store.HasKey("int"));
  EXPECT_TRUE(store.HasKey("Int"));
  store.DeleteAll();
  EXPECT_FALSE(store.HasKey("Int"));
  store.SetString("after", "all");
  EXPECT_TRUE(store.HasKey("after"));
  EXPECT_FALSE(Exists("playerPrefs_crash.db"));
}

TEST_F(Preferences, StoreSeveralTogether) {
  store.OpenOrCreate(path);
  store.BeginTransaction();
  store.SetInt("a", 1);
  store.SetInt("b", 2);
  SQLite::SQLiteConnection other(path);
  const auto stored = [&] { return other.ExecuteScalar<int>("select count(*) from prefs_key_value"); };
  EXPECT_EQ(stored(), 0);
  store.EndTransaction();
  store.EndTransaction();
  EXPECT_EQ(stored(), 2);
}

TEST_F(Preferences, StandInTheEnginesOwnFileToo) {
  KeyValueStore file(folder / "values.json");
  PreferencesEngine values(file);
  values.SetArrayList<int>("list", std::vector{3, 7});
  values.SetBool("on", true);
  values.DeleteKey("on");
  values.Save();
  KeyValueStore again(folder / "values.json");
  PreferencesEngine read(again);
  EXPECT_EQ(read.GetArrayList<int>("list", {}), (std::vector{3, 7}));
  EXPECT_FALSE(read.HasKey("on"));
  EXPECT_EQ(read.GetInt("on", 5), 5);
}

TEST_F(Preferences, ReadOddTextsAsTheirKindSays) {
  store.OpenOrCreate(path);
  struct Case { const char* text; int number; bool flag; };
  for (const auto& [text, number, flag] :
       {Case{" 12 ", 12, false}, {"x", 0, false}, {"", 0, false}, {"1", 1, true}, {"true", 0, false}, {"2", 2, false}}) {
    store.SetString("key", text);
    EXPECT_EQ(store.GetInt("key", 5), number) << text;
    EXPECT_EQ(store.GetBool("key"), flag) << text;
  }
  EXPECT_EQ(store.GetInt("absent", 5), 5);
}

TEST_F(Preferences, SurviveAnyDamage) {
  struct Case {
    const char* name;
    std::function<void()> damage;
    int least;
  };
  const Case cases[] = {
      {"header", [&] { Overwrite(0, 100); }, Rows},
      {"a byte that makes it read-only", [&] { Overwrite(18, 1); }, Rows},
      {"first page", [&] { Overwrite(0, PageSize); }, Rows},
      {"the log of another file", [&] { LeaveForeignLog(); }, Rows},
      {"no database", [&] { std::ofstream(path) << "something else altogether"; }, 0},
      {"cut in a page", [&] { fs::resize_file(path, fs::file_size(path) / 2 + 100); }, 50},
      {"cut after the first page", [&] { fs::resize_file(path, PageSize); }, 0},
      {"one page", [&] { Overwrite(5 * PageSize, PageSize); }, 340},
      {"an index entry", [&] { LoseInIndex(123); }, Rows - 1},
      {"two pages", [&] { Overwrite(4 * PageSize, PageSize); Overwrite(9 * PageSize, PageSize); }, 260},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    fs::remove_all(folder);
    fs::create_directories(folder);
    Fill();
    each.damage();
    for (int start = 0; start < 2; ++start) {
      store.OpenOrCreate(path);
      EXPECT_GE(Intact(), each.least);
      store.SetInt("start", start);
      EXPECT_EQ(store.GetInt("start", -1), start);
      store.Close();
    }
    EXPECT_TRUE(Exists("playerPrefs_crash.db"));
    EXPECT_FALSE(Exists("playerPrefs-fix.db"));
  }
}

// Half of her id would make her somebody else.
TEST_F(Preferences, HaveNoHalfTextsWhereverTheFileIsCutOff) {
  Fill();
  const std::string whole = *ReadWholeFile(path);
  for (std::size_t end = 1; end < whole.size(); end += 1300) {
    SCOPED_TRACE(Format("{0} of {1} bytes", end, whole.size()));
    fs::remove_all(folder);
    fs::create_directories(folder);
    WriteWholeFile(path, whole.substr(0, end));
    store.OpenOrCreate(path);
    const int intact = Intact();
    store.Close();
    EXPECT_EQ(SQLite::SQLiteConnection(path).ExecuteScalar<int>("select count(*) from prefs_key_value"), intact);
  }
}

TEST_F(Preferences, KeepTheFirstDamagedFileAndTheRowsOfAnInterruptedRepair) {
  Fill();
  std::ofstream(folder / "playerPrefs_crash.db") << "the first";
  { PreferencesDB fix; fix.OpenOrCreate(folder / "playerPrefs-fix.db"); fix.SetString("rescued", "before"); }
  Overwrite(0, 100);
  store.OpenOrCreate(path);
  EXPECT_EQ(store.GetString("rescued", ""), "before");
  EXPECT_EQ(fs::file_size(folder / "playerPrefs_crash.db"), 9u);
}

TEST_F(Preferences, LastForTheRunWhenTheyCanNotBeRepaired) {
  Fill();
  Overwrite(5 * PageSize, PageSize);
  fs::create_directories(folder / "playerPrefs-fix.db" / "in the way");
  store.OpenOrCreate(path);
  const int readable = Intact();
  EXPECT_GE(readable, 300);
  store.SetInt("int", 5);
  EXPECT_EQ(store.GetInt("int", 0), 5);
  store.Close();
  fs::remove_all(folder / "playerPrefs-fix.db");
  store.OpenOrCreate(path);
  EXPECT_EQ(Intact(), readable);
  EXPECT_THROW(store.OpenOrCreate("/no/such/folder/userPref.db"), SQLite::SQLiteException);
}

TEST_F(Preferences, CanBeReadOnAFullDisk) {
  Fill();
  store.OpenOrCreate(path);
  store.SetInt("int", 5);
  store.Close();
  {
    const FullDisk disk;
    store.OpenOrCreate(path);
    EXPECT_EQ(Intact(), Rows);
    EXPECT_THROW(store.SetInt("int", 6), SQLite::SQLiteException);
    store.Close();

    EXPECT_THROW(store.OpenOrCreate(folder / "new.db"), SQLite::SQLiteException);
    store.SetInt("int", 7);
    EXPECT_EQ(store.GetInt("int", 0), 7) << "for this run";
    store.Close();
  }
  store.OpenOrCreate(path);
  EXPECT_EQ(store.GetInt("int", 0), 5);
}

TEST_F(Preferences, KeepEveryWriteOfAGameThatIsKilled) {
  Fill();
  std::minstd_rand random(7);
  for (int run = 0; run < 40; ++run) {
    const std::string writes = KillAmid([&](int pipe) {
      PreferencesDB killed;
      killed.OpenOrCreate(path);
      for (int i = 0;; ++i) {
        killed.SetString(Format("run {0} write {1}", run, i), std::string(std::size_t(i * 97 % 900), 'w'));
        if (write(pipe, "w", 1) != 1) _exit(1);
      }
    }, int(random() % 5000));
    store.OpenOrCreate(path);
    ASSERT_EQ(Intact(), Rows);
    for (std::size_t i = 0; i < writes.size(); ++i) ASSERT_TRUE(store.HasKey(Format("run {0} write {1}", run, i)));
    store.Close();
  }
  EXPECT_FALSE(Exists("playerPrefs_crash.db"));
}

TEST_F(Preferences, SurviveARepairThatIsKilled) {
  std::minstd_rand random(7);
  for (int run = 0; run < 20; ++run) {
    fs::remove_all(folder);
    fs::create_directories(folder);
    Fill();
    Overwrite(5 * PageSize, PageSize);
    KillAmid([&](int pipe) {
      PreferencesDB killed;
      if (write(pipe, "w", 1) == 1) killed.OpenOrCreate(path);
    }, int(random() % 6000));
    store.OpenOrCreate(path);
    ASSERT_GE(Intact(), 300) << run;
    store.Close();
  }
}
