#include "events/chest/TreasureChestTestScript.h"
#include "events/chest/TreasureChestView.h"
#include "player/UserDataService.h"
#include "shell/TimeManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

using namespace TreasureChest;

namespace {

// Its steps take 3, 5 and 8 tasks.
class JewelCase : public RunningGame {
 protected:
  JewelCase() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    TimeManager::Instance()->AddCurrentTimeTemp(24 * 365);
  }
  TreasureChestController& Place() {
    if (placed) placed->Destroy();
    placed = &Templates::Find("TreasureChestView")->CopyTo(screens().GetLayer(UILayer::Middle));
    placed->SetActive(true);
    engine.Step(0.02f);
    return *placed->Get<TreasureChestController>();
  }
  void Press(char key) {
    engine.Input().KeyDown(Key(key)), engine.Input().KeyUp(Key(key));
    engine.Step(0.02f);
  }

  NewRegistry registry;
  Ref<Object> placed;
};

}  // namespace

TEST_F(JewelCase, OpensWhenTheTasksOfItsStepAreDone) {
  TreasureChestController& chest = Place();
  const TreasureChestView& view = *placed->Get<TreasureChestView>();
  placed->Add<TreasureChestTestScript>();
  int ready = 0;
  chest.onCrownChestReady.Connect(&chest, [&ready](const auto&) { ++ready; });
  Press('a'), Press('a');
  EXPECT_EQ(view.tasksCompletionCount->Value, "2/3");
  EXPECT_EQ(ready, 0);
  Press('a');
  EXPECT_EQ(ready, 1);
  EXPECT_TRUE(view.treasureChestPanel->IsActive() && !view.treasureProgressPanel->IsActive());
  Tap(*view.OpenCase);
  engine.Step(0.02f);
  EXPECT_EQ(view.tasksCompletionCount->Value, "0/5");
  EXPECT_TRUE(view.treasureProgressPanel->IsActive());
  chest.TreasureChestTapped(), chest.TreasureChestTapped();
  EXPECT_EQ(chest.GetChestStatus().TotalTasksInReward, 8) << "The last one comes again.";
}

TEST_F(JewelCase, BeginsAnewInTheMorning) {
  Place().AddTaskCompletion();
  const struct { int hours, done; } cases[] = {{0, 1}, {24 + 8, 1}, {1, 0}};
  for (const auto& [hours, done] : cases) {
    TimeManager::Instance()->AddCurrentTimeTemp(hours);
    EXPECT_EQ(Place().CurrentTasksCompleted, done) << TimeManager::Instance()->CurrentTime().ToIso();
  }
}
