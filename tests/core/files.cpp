#include <gmock/gmock.h>

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "base/io/ZipWriter.h"
#include "core/io/Archiver.h"
#include "core/io/FileCopyJob.h"
#include "engine/files/Folders.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"
#include "tests/TemporaryFolder.h"

using testing::ElementsAre;
namespace files = std::filesystem;

class FileJobs : public testing::Test {
 protected:
  void Pack(const std::vector<std::pair<std::string, std::string>>& entries) {
    std::vector<FileToPack> packed;
    for (const auto& [name, content] : entries) {
      const auto file = folder / "in" / std::to_string(packed.size());
      WriteWholeFile(file, content);
      packed.push_back({file, name});
    }
    WriteZip(archive, packed);
  }
  void Unpack(bool overwrite = true) {
    Archiver::Decompress(archive, target, overwrite, [this] { ++completed; },
                         [this](int done, int count) { progress.emplace_back(done, count); });
    Finish();
  }
  void Finish() {
    EXPECT_TRUE(progress.empty()) << "callbacks wait for the main thread";
    EndJobs();
  }
  void EndJobs() {
    for (int i = 0; i < 2; ++i) {  // a job, and the one behind it that waits for the disk
      TaskPool::Shared().Drain();
      engine.Step(0);
    }
  }
  std::string Content(const std::string& name) { return ReadWholeFile(folder / "out" / name).value_or("(none)"); }
  void Age(const files::path& file) { files::last_write_time(file, yesterday); }
  bool IsAsOld(const std::string& copy) { return files::last_write_time(folder / "out" / copy) == yesterday; }

  Engine engine;
  const TemporaryFolder folder;
  const std::string archive = folder / "bundle.zip", target = folder / "out";
  std::vector<std::pair<int, int>> progress;
  const files::file_time_type yesterday = files::file_time_type::clock::now() - std::chrono::hours(24);
  int completed = 0;
  std::vector<std::string> errors;
  LogHook hook{[this](LogType type, std::string_view text) { if (type != LogType::Log) errors.emplace_back(text); }};
};

TEST_F(FileJobs, UnpacksWithProgressAndReplacesFiles) {
  Pack({{"/a/b/c.png", "new"}, {"top.txt", "text"}});  // the first "/" counts for nothing
  WriteWholeFile(folder / "out/a/b/c.png", "old");
  Age(archive);
  Unpack();
  EXPECT_EQ(Content("a/b/c.png"), "new");
  EXPECT_TRUE(IsAsOld("a/b/c.png"));
  EXPECT_THAT(progress, ElementsAre(std::pair(1, 2), std::pair(2, 2)));
  EXPECT_EQ(completed, 1);
}

TEST_F(FileJobs, ABadEntryCostsOnlyItself) {
  Pack({{"../outside.txt", "evil"}, {"damaged.txt", std::string(5000, 'x')}, {"good.txt", "good"}});
  std::string bytes = *ReadWholeFile(archive);
  bytes[bytes.find("damaged.txt") + 14] ^= 0x55;  // within its packed data
  WriteWholeFile(archive, bytes);
  WriteWholeFile(folder / "out/damaged.txt", "old");
  Unpack();
  EXPECT_FALSE(files::exists(folder / "outside.txt"));
  EXPECT_EQ(Content("damaged.txt"), "old");
  EXPECT_EQ(Content("good.txt"), "good");
  EXPECT_EQ(std::distance(files::directory_iterator(folder / "out"), {}), 2) << "no torso";
  EXPECT_EQ(progress.size(), 3u);
  EXPECT_EQ(completed, 1);
  ASSERT_EQ(errors.size(), 4u);
  EXPECT_EQ(errors[0], target + "/../outside.txt");
}

TEST_F(FileJobs, AMissingArchiveCallsNobodyBack) {
  Unpack();
  EXPECT_TRUE(files::is_directory(target));
  EXPECT_THAT(errors, ElementsAre(testing::HasSubstr("Source file does not exist.")));
  WriteWholeFile(archive, "no archive");
  Unpack();
  EXPECT_EQ(errors.size(), 2u);
  EXPECT_EQ(completed, 0);
}

TEST_F(FileJobs, WithoutOverwriteNothingIsReplaced) {
  Pack({{"a.txt", "new"}});
  Unpack(false);
  EXPECT_EQ(completed, 1);
  WriteWholeFile(folder / "out/a.txt", "old");
  Unpack(false);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Content("a.txt"), "old");
}

TEST_F(FileJobs, PacksAFolderAndReplacesAnArchiveOnlyWhenTold) {
  const auto packed = [this] {
    progress.clear();
    files::remove_all(target);
    Unpack();
    return Content("a/one.txt");
  };
  WriteWholeFile(folder / "in/a/one.txt", "first");
  Archiver::Compress(folder / "in", archive, false);
  WriteWholeFile(folder / "in/a/one.txt", "second");
  EXPECT_THROW(Archiver::Compress(folder / "in", archive, false), std::invalid_argument);
  EXPECT_EQ(packed(), "first");
  files::create_directory(folder / "bare");
  for (const char* source : {"nowhere", "bare"}) {
    Archiver::Compress(folder / source, archive, true);
    EXPECT_EQ(packed(), "first") << "there is nothing to take its place";
  }
  Archiver::Compress(folder / "in", archive, true);
  EXPECT_EQ(packed(), "second");
  Archiver::Compress(files::path(folder), folder / "in/../bundle.zip", true);
  packed();
  EXPECT_EQ(Content("bundle.zip"), "(none)") << "it doesn't hold itself";
}

TEST_F(FileJobs, CopiesTheBundleOutOfThePackage) {
  Folders::Instance().StreamingAssets = folder / "package";
  for (const char* name : {"Images/one.png", "Images/LoadingScreenImage.png", "data/two.txt", "blocked"})
    WriteWholeFile(folder / "package/InitialBundle" / name, name);
  files::create_directories(folder / "out/blocked/by a folder");
  Age(folder / "package/InitialBundle/Images/one.png");
  const auto& job = FileCopyJob::Instance();
  EXPECT_TRUE(job.DirectoryExists("InitialBundle"));

  job.CopyDirectory("", target, "InitialBundle", {"LoadingScreenImage"},
                    [this](float done, float count) { progress.emplace_back(done, count); }, [this] { ++completed; });
  EXPECT_THAT(progress, ElementsAre(std::pair(1, 4)));  // the one that is left out
  progress.clear();
  Finish();
  EXPECT_THAT(progress, ElementsAre(std::pair(2, 4), std::pair(3, 4), std::pair(4, 4)));
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Content("Images/one.png"), "Images/one.png");
  EXPECT_TRUE(IsAsOld("Images/one.png")) << "or it would count as newer than what the server has";
  EXPECT_EQ(Content("data/two.txt"), "data/two.txt");
  EXPECT_EQ(Content("Images/LoadingScreenImage.png"), "(none)");
  ASSERT_EQ(errors.size(), 2u);
  EXPECT_EQ(errors[0], "InitialBundle/blocked");

  const auto fail = [](float, float) { throw std::runtime_error("the bar is gone"); };
  job.CopyDirectory("", target, "InitialBundle/data", {}, fail, [this] { ++completed; });
  EndJobs();
  EXPECT_EQ(completed, 2);

  job.CopyFile("InitialBundle/Images/LoadingScreenImage.png", "", target, true);
  EXPECT_EQ(Content("Images/LoadingScreenImage.png"), "Images/LoadingScreenImage.png");
  EXPECT_THROW(job.CopyFile("InitialBundle/missing", "", target, true), std::runtime_error);
}

TEST_F(FileJobs, CopiesAFolderOfTheFileSystem) {
  for (const char* name : {"in/a/one.txt", "in/two.txt", "in/notes.tmp"}) WriteWholeFile(folder / name, name);
  FileCopyJob::Instance().CopyFilesFromDirectory(folder / "in", target, {".tmp"}, nullptr, [this] { ++completed; });
  Finish();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Content("a/one.txt"), "in/a/one.txt");
  EXPECT_EQ(Content("two.txt"), "in/two.txt");
  EXPECT_EQ(Content("notes.tmp"), "(none)");
}
