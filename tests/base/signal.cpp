#include <gtest/gtest.h>

#include <memory>

#include "base/Signal.h"

namespace {

struct Clock : Mortal {
  Signal<int> ticked;
};

struct Listener : Mortal {
  int heard = 0;
  void Die() { EndLife(); }  // as scene objects do: gone at once, freed later
};

}  // namespace

TEST(Signal, MayDieInTheMiddleOfItself) {
  auto clock = std::make_unique<Clock>();
  int second = 0, added = 0;
  Connection late;
  const Connection first = clock->ticked.Connect([&](int) {
    late = clock->ticked.Connect([&](int) { ++added; });
    clock.reset();
  });
  const Connection next = clock->ticked.Connect([&](int) { ++second; });
  clock->ticked.Emit(1);
  EXPECT_EQ(second, 1);
  EXPECT_EQ(added, 0);
}

TEST(Signal, SkipsWhoWasCutAndGoesOnAfterAnError) {
  Signal<> signal;
  Connection self;
  int calls = 0;
  const auto keep = std::make_shared<int>(3);
  self = signal.Connect([&calls, &self, keep] { self.Cut(); calls += *keep; });
  signal.Emit();
  signal.Emit();
  EXPECT_EQ(calls, 3);
  const Connection bad = signal.Connect([] { throw std::runtime_error("a broken subscriber"); });
  const Connection good = signal.Connect([&] { ++calls; });
  std::string logged;
  const LogHook hook([&](LogType, std::string_view text) { logged = text; });
  signal.Emit();
  EXPECT_EQ(calls, 4);
  EXPECT_NE(logged.find("a broken subscriber"), std::string::npos);
}

TEST(Signal, EndsWithTheListenersLife) {
  Signal<> tick;
  Listener listener;
  tick.Connect(&listener, [&] { ++listener.heard; });
  tick.Emit();
  listener.Die();
  tick.Emit();
  EXPECT_EQ(listener.heard, 1);
}

TEST(Ref, LateAnswersReachOnlyTheLiving) {
  auto listener = std::make_unique<Listener>();
  auto answer = Weakly(listener.get(), [&listener](int value) { listener->heard = value; });
  const Ref<Listener> seen(listener.get());
  answer(7);
  EXPECT_EQ(seen->heard, 7);
  listener.reset();
  answer(8);
  EXPECT_FALSE(seen);
  EXPECT_THROW(seen->heard = 1, Gone);
}
