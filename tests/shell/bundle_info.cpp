#include <gtest/gtest.h>

#include "data/sqlite/SQLiteConnection.h"
#include "shell/BundleInfoDB.h"
#include "tests/TemporaryFolder.h"

TEST(BundleInfoDB, FindsFilesBundlesAndTags) {
  TemporaryFolder folder;
  const std::string path = folder / "index.db";
  {
    SQLite::SQLiteConnection index(path);
    index.CreateTable<BundleInfo>();
    const auto add = [&](const char* bundle, const char* file, const char* tags) {
      BundleInfo info;
      info.BundleName = bundle, info.FileName = file, info.Tags = tags;
      index.Insert(info);
    };
    add("hats.bun", "top.png", "level-1");
    add("hats.bun", "it's.png", "level-12,season");
    add("bags.bun", "top.png", "season");
  }
  BundleInfoDB bundles;
  bundles.SetupBundleInfoDb(path);
  EXPECT_EQ(bundles.GetBundleInfoByFileName("top.png").BundleName, "hats.bun");
  EXPECT_EQ(bundles.GetBundleInfoByFileName("it's.png").BundleInfoId, 2);
  EXPECT_EQ(bundles.GetBundleInfoByFileName("none.png").BundleInfoId, 0);
  EXPECT_EQ(bundles.GetBundleInfoListByBundleName("hats.bun").size(), 2u);
  EXPECT_EQ(bundles.GetBundleInfosByTags("level-1").size(), 1u);
  EXPECT_EQ(bundles.GetBundleInfosByTags("season").size(), 2u);
  BundleInfoDB::ByName byBundle, byFile;
  bundles.GetBundleInfosByNameList(std::vector<std::string>{"bags.bun", "top.png", "none"}, byBundle, byFile);
  EXPECT_EQ(byBundle.size(), 1u);
  EXPECT_EQ(byFile.size(), 1u);
}
