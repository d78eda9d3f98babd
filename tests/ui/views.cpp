#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "shell/SpawnPool.h"
#include "shell/TimeManager.h"
#include "tests/ui/RunningGame.h"

namespace {

int CountTree(const Object& object) {
  int count = 1;
  for (const auto& child : object.Children()) count += CountTree(*child);
  return count;
}

}  // namespace

// Whatever a screen has made or started for itself ends with it.
TEST_F(RunningGame, EveryViewLeavesNothingBehind) {
  const auto left = [&] {
    return std::tuple(CountTree(engine.Scene()), TimeManager::Instance()->OnGameTimeTick.Count(), engine.Tweens().Count(), engine.Routines().Count());
  };
  Run(1);
  for (const LayoutType* type : LayoutType::All()) {
    if (!Templates::Find(type->name)->Get<BaseView>()) continue;
    const auto before = left();
    for (int i = 0; i < 100; ++i) {
      Object& screen = *SpawnPool::Instance()->Spawn(type->name, &screens().GetLayer(UILayer::Middle));
      screen.SetActive(true);
      engine.Step(0.02f);
      screen.Get<BaseView>()->ViewModelBase()->Close();
      engine.Step(1);
    }
    engine.Step(0);
    EXPECT_EQ(left(), before) << type->name;
  }
}
