#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "shell/SpawnPool.h"
#include "shell/TimeManager.h"
#include "startup/BubbleMessageView.h"
#include "startup/NetworkUnstableView.h"
#include "tests/ui/RunningGame.h"
#include "ui/BasicRewardPopupView.h"
#include "ui/LoadingView.h"
#include "ui/PopupView.h"
#include "ui/UIBlockView.h"

namespace {

int CountTree(const Object& object) {
  int count = 1;
  for (const auto& child : object.Children()) count += CountTree(*child);
  return count;
}

// Objects, listeners to the tick, movements and routines.
auto Left(Engine& engine) {
  return std::tuple(CountTree(engine.Scene()), TimeManager::Instance()->OnGameTimeTick.Count(), engine.Tweens().Count(),
                    engine.Routines().Count());
}

template <class View> class OpenedView : public RunningGame {};
using Views = testing::Types<BasicRewardPopupView, BubbleMessageView, CallBackPopupView, LoadingView, NetworkUnstableView, PopupView,
                             UIBlockView>;
TYPED_TEST_SUITE(OpenedView, Views);

}  // namespace

// Whatever a screen has made or started for itself ends with it.
TEST_F(RunningGame, EveryViewLeavesNothingBehind) {
  Run(1);
  for (const LayoutType* type : LayoutType::All()) {
    if (!Templates::Find(type->name)->Get<BaseView>()) continue;
    const auto before = Left(engine);
    for (int i = 0; i < 100; ++i) {
      Object& screen = *SpawnPool::Instance()->Spawn(type->name, &screens().GetLayer(UILayer::Middle));
      screen.SetActive(true);
      engine.Step(0.02f);
      screen.Get<BaseView>()->ViewModelBase()->Close();
      engine.Step(1);
    }
    RunUntil([&] { return Left(engine) == before; });  // a worker may still be at it
    EXPECT_EQ(Left(engine), before) << type->name;
  }
}

TYPED_TEST(OpenedView, IsForgottenOnceItHasClosed) {
  UIViewController& screens = this->screens();
  this->Run(1);
  const auto before = Left(this->engine);
  for (int i = 0; i < 100; ++i) {
    TypeParam& view = this->template Open<TypeParam>();  // refused or queued if the last one were still known
    EXPECT_TRUE(screens.CloseView(&view.ViewModel()));
    EXPECT_TRUE(screens.template GetViewList<BaseView>().empty());
    this->engine.Step(1);
  }
  this->engine.Step(1);
  EXPECT_EQ(Left(this->engine), before);
}

TEST_F(RunningGame, MakesTemplatesWhileItStarts) {
  OrderedMap<std::string, LoadObject> tasks;
  SpawnPool::CachObjects({"PopupView", "LoadingView", "UIBlockView"}, tasks, 6);
  const TaskLoader loader(TaskThread::Main);
  std::string order;
  loader.TaskFinished().Connect(&engine.Scene(), [&](const std::string& name) { order += name + " "; });
  loader.Add(tasks);
  loader.Start([&] { order += "all"; });
  for (int i = 0; i < 6; ++i) engine.Step(0);
  EXPECT_EQ(order, "PopupView LoadingView UIBlockView all");
  EXPECT_EQ(tasks.Find("UIBlockView")->Value, Decimal(2)) << "a third of the first one";
}
