#include <gtest/gtest.h>

#include "core/collections/SceneObjectPool.h"

namespace {
struct Confetti : Component {
  struct Fields : FieldList<> {};
};
}

TEST(SceneObjectPool, GivesBackWhatWasRecycledInTime) {
  Engine engine;
  SceneObjectPool<Confetti> pool(1);
  const Ref<Confetti> first = pool.Take();
  const Ref<Confetti> second = pool.Take({1, 2, 3}, {});
  EXPECT_EQ(engine.Scene().ChildCount(), 2);
  EXPECT_EQ(second->Owner().Position().y, 2);
  int freed = 0;
  pool.Recycle(first, 2, [&] { freed = pool.Count(); });
  engine.Step(1);
  EXPECT_EQ(pool.Count(), 0);
  engine.Step(1.5f);
  EXPECT_EQ(freed, 1);
  EXPECT_FALSE(first->Owner().IsActive());
  EXPECT_EQ(pool.Take(), first);
  EXPECT_TRUE(first->Owner().IsActive());
}
