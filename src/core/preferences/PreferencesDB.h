#pragma once
#include <map>
#include <memory>

#include "core/preferences/PathInfo.h"
#include "core/preferences/PreferencesDef.h"

namespace SQLite {
class ISQLiteConnection;
class Transaction;
}  // namespace SQLite

namespace Tovani::IO {

// The player's settings on this device, in a small database file that repairs itself when it is opened. While no file is
// open, reading gives the fallback and writing does nothing.
class PreferencesDB : public PreferencesDef {
 public:
  static PreferencesDB& Instance();

  inline static bool SkipIntegrityCheck = false;

  // What can't be opened for another reason than damage throws; settings then last for this run only.
  void OpenOrCreate(const std::string& path);
  void Close();

  void SetString(std::string_view key, std::string_view value) override;
  bool HasKey(std::string_view key) override;
  void DeleteKey(std::string_view key);
  void DeleteAll();

  // What is written in between is stored together, and at once. Other threads wait.
  void BeginTransaction();
  void EndTransaction();

 protected:
  std::optional<std::string> Find(std::string_view key) override;

 private:
  bool SetupDB();  // false when the file is damaged
  void Repair();
  void KeepForThisRun(const std::map<std::string, std::string>& rows);

  std::shared_ptr<SQLite::ISQLiteConnection> connection_;
  std::shared_ptr<SQLite::Transaction> transaction_;
  Data::PathInfo pathInfo_;
};

}  // namespace Tovani::IO
