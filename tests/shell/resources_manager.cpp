#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "engine/data/Texture.h"
#include "engine/files/Folders.h"
#include "engine/loop/Engine.h"
#include "engine/loop/TaskPool.h"
#include "server/GameServer.h"
#include "shell/ResourcesManager.h"
#include "tests/RunUntil.h"
#include "tests/TemporaryFolder.h"

namespace {

std::string TextOf(const ResourcesManager::Content& content) {
  const Bytes bytes = content ? ReadUpTo(*content) : Bytes();
  return {bytes.begin(), bytes.end()};
}

class Mirror : public testing::Test {
 protected:
  Mirror() {
    Folders::Instance().PersistentData = folder / "game";
    Publish("Images/hat.png", "a hat");
    manager.SourcePath = server.Url() + "kiv/source/";
  }
  void Publish(const std::string& name, std::string_view content) { WriteWholeFile(folder / "server/content" / name, content); }
  void PutInMirror(const std::string& name, std::string_view content, std::chrono::hours age = std::chrono::hours(1)) {
    WriteWholeFile(folder / "game" / name, content);
    std::filesystem::last_write_time(folder / "game" / name, std::filesystem::file_time_type::clock::now() - age);
  }
  std::string InMirror(const std::string& name) { return ReadWholeFile(folder / "game" / name).value_or("none"); }

  bool RunUntil(const std::function<bool()>& isSo) { return ::RunUntil(engine, isSo); }
  // "+" or "-", then the content.
  std::string Loaded(const std::string& name) {
    std::string answer;
    manager.Load(name, [&](bool success, const std::string&, const ResourcesManager::Content& content) {
      answer = (success ? "+" : "-") + TextOf(content);
    });
    EXPECT_TRUE(RunUntil([&] { return !answer.empty(); })) << name;
    return answer;
  }

  TemporaryFolder folder;
  Engine engine;
  GameServer server{{.Folder = folder / "server"}};
  ResourcesManager& manager = engine.Scene().AddChild("Resources").Add<ResourcesManager>();
};

}  // namespace

TEST_F(Mirror, DownloadsOnceAndThenAnswersAtOnce) {
  std::vector<std::string> progress;
  const auto note = [&](const std::string&, auto received, auto total) { progress.push_back(Format("{0}/{1}", received, total)); };
  bool isLoaded = false;
  const auto request = manager.Load("Images/hat.png", [&](bool success) { isLoaded = success; }, note);
  EXPECT_TRUE(request);
  EXPECT_EQ(manager.DownloadList(), std::vector{server.Url() + "kiv/source/Images/hat.png"});
  ASSERT_TRUE(RunUntil([&] { return isLoaded; }));
  EXPECT_TRUE(manager.DownloadList().empty());
  EXPECT_EQ(progress.front(), "0/1");
  EXPECT_EQ(InMirror("Images/hat.png"), "a hat");

  server.Faults().Set(Fault::Refuse);
  std::string content;
  const auto take = [&](bool, const std::string&, const ResourcesManager::Content& file) { content = TextOf(file); };
  EXPECT_FALSE(manager.Load("Images/hat.png", take));
  EXPECT_EQ(content, "a hat");
}

TEST_F(Mirror, TakesNewsFromTheServerInTheBackground) {
  for (const int hours : {1, -24}) {  // the clock was wrong when that one came
    PutInMirror("Images/hat.png", "an old hat", std::chrono::hours(hours));
    EXPECT_EQ(Loaded("Images/hat.png"), "+an old hat");
    EXPECT_TRUE(RunUntil([&] { return InMirror("Images/hat.png") == "a hat"; })) << hours;
  }

  int answers = 0;
  PutInMirror("Images/hat.png", "an old hat");
  Publish("Images/hat.png", "a newer hat");
  manager.Load("Images/hat.png", [&](bool) { ++answers; }, {}, true);
  EXPECT_EQ(answers, 1);
  EXPECT_TRUE(RunUntil([&] { return answers == 2; }));
  EXPECT_EQ(InMirror("Images/hat.png"), "a newer hat");
}

// Whatever the network does, the mirror holds the whole file or the one before.
TEST_F(Mirror, HoldsWholeFilesOnly) {
  PutInMirror("db/app.db", "an old one");
  Publish("db/app.db", std::string(300'000, 'x'));
  Publish("db/other.db", std::string(300'000, 'x'));
  for (const Fault fault : {Fault::Refuse, Fault::Fail, Fault::Cut, Fault::LieAboutLength}) {
    server.Faults().Set(fault);
    EXPECT_EQ(Loaded("db/other.db"), "-") << int(fault);
    EXPECT_EQ(Loaded("db/app.db"), "+an old one") << int(fault);
  }
  server.Faults().Clear();
  EXPECT_EQ(Loaded("db/missing.db"), "-");
  EXPECT_FALSE(manager.Exists("db/other.db"));
  EXPECT_EQ(Loaded("db/other.db").size(), 300'001u);
  const auto count = [&] { return std::distance(std::filesystem::directory_iterator(folder / "game/db"), {}); };
  EXPECT_TRUE(RunUntil([&] { return count() == 2; })) << "news in the background may still be written";
}

TEST_F(Mirror, NamesStayBelowTheSaveFolder) {
  WriteWholeFile(folder / "secret", "a secret");
  for (const char* name : {"../secret", "Images/../../secret", "..\\secret", "http://../secret", "", ".."}) {
    EXPECT_EQ(manager.GetLocalPath(name), "") << name;
    EXPECT_EQ(Loaded(name), "-") << name;
    manager.Delete(name);
  }
  EXPECT_EQ(ReadWholeFile(folder / "secret"), "a secret");
  EXPECT_EQ(Loaded("/Images/hat.png"), "+a hat");
  EXPECT_EQ(InMirror("Images/hat.png"), "a hat");
}

TEST_F(Mirror, TakesFullAddressesAndAnswersThoughNothingCanBeWritten) {
  const std::string address = manager.SourcePath + "Images/hat.png", place = address.substr(7);
  EXPECT_EQ(Loaded(address), "+a hat");
  EXPECT_EQ(InMirror(place), "a hat");
  EXPECT_EQ(manager.GetLocalPath("https://" + place), manager.GetLocalPath(address));

  PutInMirror("Images", "a file where the folder should be");
  EXPECT_EQ(Loaded("Images/hat.png"), "+a hat");
  EXPECT_EQ(Loaded("Images/hat.png?size=2"), "+a hat");
}

TEST_F(Mirror, AnAbortedDownloadIsSilent) {
  server.Faults().Set(Fault::Stall);
  int answers = 0;
  const auto request = manager.Load("Images/hat.png", [&](bool) { ++answers; });
  request->Abort();
  EXPECT_TRUE(RunUntil([&] { return !request->IsUnderWay(); }));
  engine.Step(0);
  EXPECT_EQ(answers, 0);
}

TEST_F(Mirror, ABatchIsLoadedWhenAllItsFilesAre) {
  PutInMirror("a", "here");
  PutInMirror("b", "here");
  struct Case { std::vector<std::string> names; std::string log; };
  const Case cases[] = {{{"a", "Images/hat.png", "b"}, "1/3 2/3 3/3 True"}, {{"missing", "a"}, "1/2 2/2 False"}, {{}, ""}};
  for (const auto& [names, wanted] : cases) {
    std::string log;
    const auto progress = [&](auto completed, auto total) { log += Format("{0}/{1} ", completed, total); };
    manager.Load(names, [&](bool success) { log += ToText(success); }, progress);
    EXPECT_TRUE(RunUntil([&] { return log == wanted; })) << log;
  }
}

TEST_F(Mirror, DecodesPicturesFromTheServerAndFromTheMirror) {
  const Bytes png = EncodePng(Picture(3, 2));
  for (const char* name : {"Images/dot.png", "Images/dot.png", "Images/dot.png?v=1"}) {
    Publish("Images/dot.png", {reinterpret_cast<const char*>(png.data()), png.size()});
    std::shared_ptr<Texture> shown;
    manager.LoadByWebRequest(name, [&](const std::shared_ptr<Texture>& texture) { shown = texture; });
    ASSERT_TRUE(RunUntil([&] { return shown != nullptr; }));
    EXPECT_EQ(shown->Width(), 3);
  }
}
