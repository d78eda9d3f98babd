#pragma once
#include <map>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "data/sqlite/Row.h"

namespace SQLite { class ISQLiteConnection; }

// One file in a bundle that can be downloaded. Without an id: none was found.
class BundleInfo : public SQLite::Row<BundleInfo> {
 public:
  int BundleInfoId = 0;
  std::string BundleName, BundleSize, BundleMd5, FileName, FileSize, FileMd5, Tags, Types;
  struct Fields : FieldList<&BundleInfo::BundleInfoId, &BundleInfo::BundleName, &BundleInfo::BundleSize, &BundleInfo::BundleMd5,
                            &BundleInfo::FileName, &BundleInfo::FileSize, &BundleInfo::FileMd5, &BundleInfo::Tags, &BundleInfo::Types> {};
  static constexpr bool AutoIncrement = true;
};

// Tells which bundle holds a file and what a bundle holds, from an index file. Answers are remembered until it is set up anew.
class BundleInfoDB {
 public:
  using List = std::vector<std::shared_ptr<BundleInfo>>;
  using ByName = std::map<std::string, std::shared_ptr<BundleInfo>>;

  static BundleInfoDB& Instance();

  void SetupBundleInfoDb(const std::string& path);  // empty: the one before
  void CloseConnection();

  BundleInfo GetBundleInfoByFileName(const std::string& fileName);
  BundleInfo GetBundleInfoByBundleName(const std::string& bundleName);
  List GetBundleInfoListByBundleName(const std::string& bundleName);
  List GetBundleInfosByTags(const std::string& tag);  // "level-..." must be the whole tag, others may stand anywhere
  // Names that end in ".bun" are bundles. One row for each name that is known.
  void GetBundleInfosByNameList(std::span<const std::string> names, ByName& bundles, ByName& files);

 private:
  List Query(std::string_view condition, const std::string& value);

  std::string path_;
  std::shared_ptr<SQLite::ISQLiteConnection> connection_;
  std::mutex mutex_;
  ByName files_;
  std::map<std::string, List> bundles_, tags_;
};
