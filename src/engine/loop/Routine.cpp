#include "engine/loop/Routine.h"

#include "base/Log.h"

bool Routine::Step() {
  promise_type& root = handle_.promise();
  root.wait = {};
  while (root.wait.kind == Wait::Kind::Nothing) {  // a loop, not a chain of calls: ten thousand inner routines need no stack
    root.innermost.resume();
    if (!root.innermost.done()) continue;
    if (root.innermost == handle_) {
      if (root.error) std::rethrow_exception(root.error);
      return false;
    }
    root.innermost = root.innermost.promise().caller;
  }
  return true;
}

struct Routines::Running {
  Id id;
  Ref<Mortal> owner;
  Closure closure;  // outlives the routine that uses it
  Routine routine;
  double since = 0;
  bool over = false;
  bool IsOver() const { return over || !owner; }
};

Routines::Routines() = default;
Routines::~Routines() = default;

Routines::Id Routines::Start(Mortal* owner, Routine routine) { return Begin(owner, nullptr, std::move(routine)); }

Routines::Id Routines::Start(Mortal* owner, std::function<Routine()> make) {
  auto kept = std::make_unique<std::function<Routine()>>(std::move(make));
  Routine routine = (*kept)();
  return Begin(owner, std::move(kept), std::move(routine));
}

Routines::Id Routines::Begin(Mortal* owner, Closure closure, Routine routine) {
  const Id id = ++lastId_;
  running_.push_back(std::unique_ptr<Running>(new Running{id, owner, std::move(closure), std::move(routine)}));
  Run(*running_.back());
  return id;
}

void Routines::Run(Running& one) {
  one.since = time_;
  bool goesOn = false;
  Safely("a routine", [&] { goesOn = one.routine.Step(); });
  if (!goesOn) one.over = true;
}

void Routines::Stop(Id id) {
  for (const auto& one : running_)
    if (one->id == id) one->over = true;
}

void Routines::StopAll(const Mortal* owner) {
  for (const auto& one : running_)
    if (one->owner.Get() == owner) one->over = true;
}

void Routines::Pass(const std::function<bool(const Running&)>& isDue) {
  for (std::size_t i = 0, count = running_.size(); i < count; ++i)  // those started meanwhile wait for the next pass
    if (Running& one = *running_[i]; !one.IsOver() && isDue(one)) Run(one);
}

void Routines::StepFrame(float seconds) {
  time_ += seconds;
  Pass([&](const Running& one) {
    const Wait& wait = one.routine.Waiting();
    switch (wait.kind) {
      case Wait::Kind::Seconds:
      case Wait::Kind::Countdown: return time_ >= one.since + wait.seconds;
      case Wait::Kind::Flag: return wait.flag->load();
      default: return wait.kind == Wait::Kind::NextFrame;
    }
  });
}

void Routines::StepEndOfFrame() {
  Pass([](const Running& one) { return one.routine.Waiting().kind == Wait::Kind::EndOfFrame; });
}

void Routines::Forget() {
  std::erase_if(running_, [](const auto& one) { return one->IsOver(); });
}
