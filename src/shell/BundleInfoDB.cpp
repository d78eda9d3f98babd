#include "shell/BundleInfoDB.h"

#include "base/Log.h"
#include "base/Require.h"
#include "data/sqlite/SQLiteConnection.h"

BundleInfoDB& BundleInfoDB::Instance() {
  static BundleInfoDB instance;
  return instance;
}

void BundleInfoDB::SetupBundleInfoDb(const std::string& path) {
  std::lock_guard lock(mutex_);
  if (!path.empty()) path_ = path;
  connection_ = std::make_shared<SQLite::SQLiteConnection>(path_);
  files_.clear();
  bundles_.clear();
  tags_.clear();
}

void BundleInfoDB::CloseConnection() {
  std::lock_guard lock(mutex_);
  if (!connection_) return;
  LogInfo("<color=red>close bundle info db connection</color>");
  Safely("closing the bundle index", [this] {
    connection_->Close();
    connection_ = nullptr;
  });
}

BundleInfoDB::List BundleInfoDB::Query(std::string_view condition, const std::string& value) {
  Require(connection_ != nullptr, "The bundle index was not set up.");
  return connection_->Query<BundleInfo>("select * from bundle_info where " + std::string(condition), value);
}

BundleInfo BundleInfoDB::GetBundleInfoByFileName(const std::string& fileName) {
  std::lock_guard lock(mutex_);
  if (fileName.empty()) return {};
  if (const auto known = files_.find(fileName); known != files_.end()) return *known->second;
  const List found = Query("file_name = ? limit 1", fileName);
  return found.empty() ? BundleInfo() : *files_.emplace(fileName, found.front()).first->second;
}

BundleInfo BundleInfoDB::GetBundleInfoByBundleName(const std::string& bundleName) {
  std::lock_guard lock(mutex_);
  for (const auto& [name, info] : files_)
    if (info->BundleName == bundleName) return *info;
  const List found = Query("bundle_name = ? limit 1", bundleName);
  return found.empty() ? BundleInfo() : *found.front();
}

BundleInfoDB::List BundleInfoDB::GetBundleInfoListByBundleName(const std::string& bundleName) {
  std::lock_guard lock(mutex_);
  if (const auto known = bundles_.find(bundleName); known != bundles_.end()) return known->second;
  List found = Query("bundle_name = ?", bundleName);
  if (!found.empty()) bundles_.emplace(bundleName, found);
  return found;
}

BundleInfoDB::List BundleInfoDB::GetBundleInfosByTags(const std::string& tag) {
  std::lock_guard lock(mutex_);
  if (tag.empty()) return {};
  if (const auto known = tags_.find(tag); known != tags_.end()) return known->second;
  const bool whole = tag.find("level-") != std::string::npos;
  return tags_.emplace(tag, Query(whole ? "tags = ?" : "instr(lower(tags), lower(?)) > 0", tag)).first->second;
}

void BundleInfoDB::GetBundleInfosByNameList(std::span<const std::string> names, ByName& bundles, ByName& files) {
  std::lock_guard lock(mutex_);
  bundles.clear();
  files.clear();
  for (const std::string& name : names) {
    const bool isBundle = name.ends_with(".bun");
    const List found = Query(isBundle ? "bundle_name = ? limit 1" : "file_name = ? limit 1", name);
    if (!found.empty()) (isBundle ? bundles : files).emplace(name, found.front());
  }
}
