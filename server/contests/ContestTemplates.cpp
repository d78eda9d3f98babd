#include "server/contests/ContestTemplates.h"

#include "base/Json.h"
#include "base/Log.h"
#include "base/Parse.h"
#include "data/sqlite/SQLiteConnection.h"
#include "data/stored/ContestLook.h"

namespace DB = Tovani::KIV::DB;

namespace {

constexpr std::string_view English = "en";

ContestTemplates::OfType Read(const std::filesystem::path& file) {
  SQLite::SQLiteConnection tables(file.string(), SQLite::ReadWrite | SQLite::FullMutex);
  std::map<int, ContestTemplate> contests;
  for (const auto& row : tables.Table<DB::Stored::Contest>().ToList()) contests[row->ContestId].Contest = *row;
  for (const auto& row : tables.Table<DB::ContestRequirement>().ToList()) contests[row->ContestId].Requirements.push_back(*row);
  for (const auto& row : tables.Table<DB::Stored::ContestLook>().ToList()) {
    auto& look = contests[row->ContestId].Looks.emplace_back(ContestTemplate::Look{row->ContestLookId, row->Guest});
    JsonText(row->Outfit).Root().Read(look.Outfit);
  }
  ContestTemplates::OfType byType;
  for (auto& [id, contest] : contests) byType[contest.Contest.ContestType.value_or("")].push_back(std::move(contest));
  return byType;
}

}  // namespace

std::filesystem::path NewestCatalogue(const std::filesystem::path& content) {
  std::map<int, std::filesystem::path> versions;
  std::error_code none;
  for (const auto& folder : std::filesystem::directory_iterator(content / "appdb", none))
    if (const auto version = ParseInt(folder.path().filename().string())) versions[*version] = folder.path();
  return versions.empty() ? std::filesystem::path() : versions.rbegin()->second;
}

ContestTemplates::ContestTemplates(const std::filesystem::path& catalogue) {
  std::error_code none;
  for (const auto& folder : std::filesystem::directory_iterator(catalogue, none))
    if (const auto file = folder.path() / "contests.db"; std::filesystem::exists(file))
      Safely("the catalogue's contests", [&] { byLanguage_[folder.path().filename().string()] = Read(file); });
}

const ContestTemplates::OfType& ContestTemplates::In(std::string_view language) const {
  static const OfType nothing;
  for (const std::string_view tried : {language, English})
    if (const auto found = byLanguage_.find(tried); found != byLanguage_.end()) return found->second;
  return nothing;
}
