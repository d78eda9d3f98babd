#include <gmock/gmock.h>

#include "core/threading/ReferenceCounter.h"
#include "core/threading/RoutineScheduler.h"
#include "core/threading/Singletons.h"
#include "engine/ui/LayoutType.h"

namespace {
struct Lamp : SceneSingleton<Lamp> {
  void Init() override { ++inits; }
  inline static int inits = 0;
};
struct Stage : Singleton<Stage> {
  int Seats = 0;
  struct Fields : FieldList<&Stage::Seats> {};
};
const Registered<Stage> stage;
struct Chest : PersistentSingleton<Chest> {};
}  // namespace

TEST(Singletons, OnlyTheFirstStays) {
  Engine engine;
  Lamp& first = engine.Scene().AddChild("Lamp").Add<Lamp>();
  Object& other = engine.Scene().AddChild("Other");
  other.Add<Lamp>();
  EXPECT_FALSE(other.Get<Lamp>());
  EXPECT_EQ(Lamp::Instance(), &first);
  EXPECT_EQ(Lamp::inits, 1);
  engine.LoadScene([] {});
  engine.Step(0);
  EXPECT_EQ(Lamp::Instance(), &first);

  first.Owner().Destroy();
  EXPECT_EQ(Lamp::Instance()->Name(), "_Lamp");
  EXPECT_TRUE(Lamp::IsTemporaryInstance());
}

TEST(Singletons, AreMadeOnDemand) {
  Engine engine;
  const Ref<Chest> chest = Chest::Instance();
  EXPECT_EQ(Chest::Instance(), chest);
  EXPECT_TRUE(chest->Owner().SurvivesLoads);

  Templates::SetSource([](std::string_view name) { return name == "Stage" ? R"({ "Seats": 40 })" : ""; });
  EXPECT_EQ(Stage::instance()->Seats, 40);
  EXPECT_EQ(Stage::instance()->Name(), "Stage");
  Templates::SetSource(nullptr);

  int steps = 0;
  RoutineScheduler::Instance()->AddRoutine([](int& steps) -> Routine {
    for (; steps < 2; ++steps) co_await NextFrame();
  }(steps));
  for (int i = 0; i < 5; ++i) engine.Step(0);
  EXPECT_EQ(steps, 2);
}

TEST(ReferenceCounter, TellsWhenTheLastUserLetGo) {
  ReferenceCounter counter("texture");
  int released = 0;
  const auto connection = counter.OnAllReleased.Connect([&](ReferenceCounter& one) { released += one.Identifier == "texture"; });
  counter.Release();
  counter.Retain();
  counter.Retain();
  counter.Release();
  EXPECT_EQ(released, 0);
  counter.Release();
  counter.Release();
  EXPECT_EQ(released, 1);
  EXPECT_EQ(counter.Count(), 0);
}
