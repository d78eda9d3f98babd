#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "engine/files/DeviceLocale.h"
#include "engine/files/Folders.h"
#include "engine/files/KeyValueStore.h"
#include "engine/files/PackageFiles.h"
#include "tests/TemporaryFolder.h"

TEST(PackageFilesTest, AreFoundByRelativePaths) {
  const TemporaryFolder root;
  for (const char* name : {"InitialBundle/b.txt", "InitialBundle/Images/2x/a.png", "other"}) WriteWholeFile(root / name, name);
  const PackageFiles files(root);
  EXPECT_TRUE(files.FileExists("InitialBundle//b.txt"));
  EXPECT_FALSE(files.FileExists("InitialBundle"));
  EXPECT_TRUE(files.FolderExists("InitialBundle"));
  EXPECT_FALSE(files.FolderExists(".."));
  EXPECT_EQ(files.FilesBelow("InitialBundle"), (std::vector<std::string>{"InitialBundle/Images/2x/a.png", "InitialBundle/b.txt"}));
  EXPECT_EQ(files.FilesBelow("").size(), 3u);
  EXPECT_EQ(files.Read("other"), "other");
  EXPECT_ANY_THROW(files.Read("missing"));
  EXPECT_ANY_THROW(files.FilesBelow("missing"));
}

TEST(KeyValueStoreTest, KeepsWhatWasSaved) {
  const TemporaryFolder folder;
  const auto file = folder / "data//values.json";
  {
    KeyValueStore store(file);
    store.Set("UDID", "QZ_\"1\"\n");
    store.Set("gone", "x");
    store.Set("empty", "");
    store.Delete("gone");
    store.Save();
    store.Set("UDID", "never saved");
  }
  const KeyValueStore store(file);
  EXPECT_EQ(store.Get("UDID"), "QZ_\"1\"\n");
  EXPECT_TRUE(store.Has("empty"));
  EXPECT_FALSE(store.Has("gone"));
  EXPECT_EQ(store.Get("gone"), "");
}

TEST(KeyValueStoreTest, SurvivesADamagedFile) {
  const TemporaryFolder folder;
  for (const char* damaged : {"", "[{\"key\": \"UDID\"", "\xFF\xFE"}) {
    WriteWholeFile(folder / "values.json", damaged);
    KeyValueStore store(folder / "values.json");
    EXPECT_FALSE(store.Has("UDID"));
    EXPECT_EQ(ReadWholeFile(folder / "values.json.damaged"), damaged);
    store.Set("UDID", "new");
    store.Save();
    EXPECT_EQ(KeyValueStore(folder / "values.json").Get("UDID"), "new");
  }
}

TEST(FoldersTest, SayWhetherTheGameCanKeepFiles) {
  const TemporaryFolder folder;
  WriteWholeFile(folder / "file", "");
  for (const auto& [place, canKeep] : {std::pair("new/one", true), {"new", true}, {"file", false}, {"file/below", false}})
    EXPECT_EQ((Folders{folder / place, {}, {}}.CanKeepFiles()), canKeep) << place;
}

TEST(DeviceRegionTest, FollowsTheLocale) {
  for (const auto& [locale, region] : {std::pair("xx_BR.UTF-8", "BR"), std::pair("xx_TW@stroke", "TW"), std::pair("C.UTF-8", "")}) {
    setenv("LC_ALL", locale, 1);
    EXPECT_EQ(DeviceRegion(), region);
  }
  unsetenv("LC_ALL");
}
