#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "data/localization/LanguageInfo.h"

namespace SQLite { class ISQLiteConnection; }

// Makes the databases that the game downloads, from the tables that people edit. Each build goes into a new file, in one
// transaction; only a finished one takes the old file's place. What goes wrong is thrown.
class DatabaseManager {
 public:
  void CreateAppDb(const std::filesystem::path& path);
  void CreateLocalizationDb(const std::filesystem::path& path, const Tovani::KIV::Localization::LanguageInfo& info);

  // The keys and tags that the last build has put in, for whoever makes lists of them.
  const std::vector<std::string>& GetGeneralConfigList() const { return generalConfig_; }
  const std::vector<std::string>& GetGlobalNamingList() const { return globalNaming_; }
  const std::vector<std::string>& GetPopupList() const { return popups_; }
  const std::vector<std::string>& GetInboxMsgList() const { return inboxMsgs_; }

 private:
  static void Build(const std::filesystem::path& path, const std::function<void(SQLite::ISQLiteConnection&)>& steps);
  void ImportAppTables();
  void ImportTexts(SystemLanguage language);

  std::vector<std::string> generalConfig_, globalNaming_, popups_, inboxMsgs_;
};
