#include "shell/EventFiles.h"

#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "engine/loop/Engine.h"
#include "platform/FolderCloudFiles.h"
#include "platform/Platform.h"
#include "shell/GameManager.h"
#include "tests/NewRegistry.h"
#include "tests/RunUntil.h"

namespace {

struct Row {
  int Id = 0;
  struct Fields : FieldList<&Row::Id> {};
};

struct Tables {
  std::vector<Row> Stars, Names;
  struct Fields : FieldList<&Tables::Stars, JsonName<"{0}/language.db">(&Tables::Names)> {};
};

class FilesOfAnEvent : public testing::Test {
 protected:
  FilesOfAnEvent() {
    Platform::Instance().CloudFiles = std::make_shared<FolderCloudFiles>(registry.folder / "cloud");
    Publish("Stars", 7), Publish("en/language.db", 8);
  }
  ~FilesOfAnEvent() override { GameManager::DebugMode = false; }
  void Publish(const std::string& name, int id) {
    WriteWholeFile(registry.folder / "cloud/Sky/1" / (name + ".json"), Format("[{\"Id\":{0}}]", id));
  }
  void Damage(const char* file) { WriteWholeFile(registry.folder / "Sky/1" / file, "[{\"Id\":"); }
  void Forget() { std::filesystem::remove_all(registry.folder / "cloud"); }

  // The ids of both lists, or 0 without tables.
  int Fetch() {
    int answers = 0, ids = 0;
    EventFiles::Fetch<Tables>("Sky", 1, [&](auto tables) {
      ++answers;
      if (tables) ids = tables->Stars.at(0).Id * 10 + tables->Names.at(0).Id;
    });
    EXPECT_EQ(answers, 0) << "Never inside the call.";
    EXPECT_TRUE(RunUntil(engine, [&] { return answers > 0; }));
    for (int i = 0; i < 5; ++i) engine.Step(0.01f);
    EXPECT_EQ(answers, 1);
    return ids;
  }

  NewRegistry registry;
  Engine engine;
};

}  // namespace

TEST_F(FilesOfAnEvent, AreFetchedOnceAndAnewWhenTheyCantBeRead) {
  EXPECT_EQ(Fetch(), 78);
  Publish("Stars", 9);
  EXPECT_EQ(Fetch(), 78) << "They are here already.";
  Damage("Stars.json");
  EXPECT_EQ(Fetch(), 98);
  Forget();
  EXPECT_EQ(Fetch(), 98);
  Damage("en/language.db.json");
  EXPECT_EQ(Fetch(), 0);
}

TEST_F(FilesOfAnEvent, AreReplacedInDebugModeOnceNewerOnesAreWhole) {
  EXPECT_EQ(Fetch(), 78);
  GameManager::DebugMode = true;
  Publish("Stars", 9);
  EXPECT_EQ(Fetch(), 98);
  Forget();
  EXPECT_EQ(Fetch(), 98);
}
