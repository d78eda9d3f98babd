#include <gtest/gtest.h>
#include <zip.h>

#include <thread>

#include "base/io/WholeFile.h"
#include "base/io/ZipWriter.h"
#include "tests/TemporaryFolder.h"

TEST(WholeFileTest, IsReplacedInOneGo) {
  const TemporaryFolder folder;
  const auto file = folder / "new/folder//file";
  EXPECT_FALSE(ReadWholeFile(file));
  EXPECT_FALSE(ReadWholeFile(folder));
  const std::string contents[] = {std::string(50'000, 'a'), std::string(90'000, 'b'), ""};
  WriteWholeFile(file, contents[0]);
  std::thread writer([&] {
    for (int i = 0; i < 300; ++i) WriteWholeFile(file, contents[i % 3]);
  });
  for (int i = 0; i < 300; ++i) {
    const auto read = ReadWholeFile(file);
    EXPECT_TRUE(read && std::find(std::begin(contents), std::end(contents), *read) != std::end(contents));
  }
  writer.join();
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1);  // nothing is left beside it
}

TEST(WholeFileTest, MayHaveTheLongestNameThereIs) {
  const TemporaryFolder folder;
  const std::string name(255, 'n');
  WriteWholeFile(folder / name, "content");
  EXPECT_EQ(ReadWholeFile(folder / name), "content");
}

TEST(WholeFileTest, StaysWhenItCannotBeReplaced) {
  const TemporaryFolder folder;
  WriteWholeFile(folder / "file", "old");
  std::filesystem::create_directories(folder / "taken");
  EXPECT_ANY_THROW(WriteWholeFile(folder / "taken", "new"));
  EXPECT_ANY_THROW(WriteWholeFile(folder / "file/below", "new"));
  EXPECT_EQ(ReadWholeFile(folder / "file"), "old");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 2);
}

TEST(PathInsideTest, KeepsNamesInTheirFolder) {
  for (const char* name : {"", ".", "/", "..", "../x", "a/../../x", "/../x", "..\\x", "a/.."})
    EXPECT_FALSE(PathInside("/save", name)) << name;
  EXPECT_FALSE(PathInside("/save", std::string_view("a\0b", 3)));
  const std::pair<const char*, const char*> places[] = {
      {"a/b.png", "/save/a/b.png"}, {"a//b", "/save/a/b"}, {"/a", "/save/a"}, {"a\\b", "/save/a/b"},
      {"..a/x..", "/save/..a/x.."}, {"a/../b", "/save/b"}};
  for (const auto& [name, place] : places) EXPECT_EQ(PathInside("/save", name), std::filesystem::path(place)) << name;
}

TEST(ZipWriterTest, PacksFilesInOrderOrNothing) {
  const TemporaryFolder folder;
  WriteWholeFile(folder / "one", "first");
  WriteWholeFile(folder / "two", "second");
  WriteZip(folder / "logs.zip", {{folder / "two", "logs/two.txt"}, {folder / "one", "one.txt"}});
  EXPECT_ANY_THROW(WriteZip(folder / "logs.zip", {{folder / "one", "a"}, {folder / "missing", "b"}}));

  zip_t* zip = zip_open((folder / "logs.zip").c_str(), ZIP_RDONLY | ZIP_CHECKCONS, nullptr);
  ASSERT_TRUE(zip);
  EXPECT_EQ(zip_get_num_entries(zip, 0), 2);
  EXPECT_STREQ(zip_get_name(zip, 0, 0), "logs/two.txt");
  char text[16] = "";
  zip_file_t* file = zip_fopen(zip, "one.txt", 0);
  EXPECT_EQ(zip_fread(file, text, sizeof text), 5);
  EXPECT_STREQ(text, "first");
  zip_fclose(file);
  zip_discard(zip);
}
