#include "engine/loop/Tween.h"

#include <cmath>
#include <limits>

#include "base/Log.h"
#include "base/Require.h"
#include "engine/loop/Engine.h"

struct Tween::State {
  Ref<Mortal> owner;
  bool owned = false;
  float seconds = 0, delay = 0, time = 0;
  int loops = 1;
  bool backAndForth = false, unscaled = false, paused = false, begun = false, over = false, isPart = false;
  std::string id;
  std::function<void()> begin, onStart, onUpdate, onComplete;
  std::function<void(float)> show;
  std::function<float(float)> ease = [](float t) { return Eased(Ease::OutQuad, t); };
  struct Part {
    float at;
    std::shared_ptr<State> tween;
  };
  std::vector<Part> parts;  // of a sequence

  bool IsOver() const { return over || (owned && !owner); }
  float Total() const { return loops < 0 ? std::numeric_limits<float>::infinity() : delay + seconds * float(loops); }

  void MoveTo(float wanted, bool withActions) {
    time = wanted;
    if (IsOver() || time < delay) return;
    if (!std::exchange(begun, true)) Begin(withActions);
    if (IsOver()) return;
    const bool ends = time >= Total();
    ShowAt(time - delay, ends, withActions);
    if (IsOver()) return;
    if (withActions && onUpdate) onUpdate();
    if (!ends || over) return;
    over = true;
    if (withActions && onComplete) onComplete();
  }

  void Begin(bool withActions) {
    if (isPart && begin) std::exchange(begin, nullptr)();  // each round starts from the same value
    if (withActions && onStart) onStart();
  }

  void ShowAt(float since, bool ends, bool withActions) {
    const int cycle = ends ? loops - 1 : seconds > 0 ? int(since / seconds) : 0;
    const float within = ends || seconds <= 0 ? 1 : since / seconds - float(cycle);
    if (!parts.empty()) return ShowParts(cycle, within * seconds, withActions);
    if (show) show(ease(backAndForth && cycle % 2 == 1 ? 1 - within : within));
  }

  int shownCycle = 0;
  void ShowParts(int cycle, float at, bool withActions) {
    for (; shownCycle < cycle && !IsOver(); ++shownCycle) {
      MoveParts(seconds, withActions);
      for (const Part& part : parts) part.tween->Rewind();
    }
    MoveParts(at, withActions);
  }

  void Rewind() {
    begun = over = false;
    shownCycle = 0;
    for (const Part& part : parts) part.tween->Rewind();
  }

  // At the end all of them have ended, however their times were rounded.
  void MoveParts(float at, bool withActions) {
    for (std::size_t i = 0; i < parts.size() && !IsOver(); ++i)
      if (const Part part = parts[i]; at >= part.at && !part.tween->IsOver())
        part.tween->MoveTo(at >= seconds ? part.tween->Total() : at - part.at, withActions);
  }
};

Tween Tween::Start(Mortal* owner, float seconds, std::function<void()> begin, std::function<void(float)> show) {
  auto state = std::make_shared<State>();
  state->owner = owner;
  state->owned = owner != nullptr;
  state->seconds = seconds;
  state->begin = std::move(begin);
  state->show = std::move(show);
  Engine::Instance().Tweens().running_.push_back(state);
  return Tween(std::move(state));
}

Tween Tween::Sequence(Mortal* owner) { return Start(owner, 0, nullptr, nullptr); }

Tween& Tween::Insert(float at, Tween inner) {
  Require(!state_->show, "movements are inserted into sequences");
  std::erase(Engine::Instance().Tweens().running_, inner.state_);
  inner.state_->isPart = true;
  state_->seconds = std::max(state_->seconds, at + inner.Duration());
  state_->parts.push_back({at, std::move(inner.state_)});
  return *this;
}

Tween& Tween::Insert(float at, std::function<void()> action) {
  return Insert(at, Start(nullptr, 0, nullptr, [](float) {}).OnComplete(std::move(action)));
}

Tween& Tween::Append(Tween inner) { return Insert(state_->seconds, std::move(inner)); }
Tween& Tween::Append(std::function<void()> action) { return Insert(state_->seconds, std::move(action)); }

Tween& Tween::SetEase(std::function<float(float)> curve) { return state_->ease = std::move(curve), *this; }
Tween& Tween::SetDelay(float seconds) { return state_->delay = seconds, *this; }
Tween& Tween::SetLoops(int count, bool backAndForth) { return state_->loops = count, state_->backAndForth = backAndForth, *this; }
Tween& Tween::SetUnscaled() { return state_->unscaled = true, *this; }
Tween& Tween::SetId(std::string id) { return state_->id = std::move(id), *this; }
Tween& Tween::OnStart(std::function<void()> action) { return state_->onStart = std::move(action), *this; }
Tween& Tween::OnUpdate(std::function<void()> action) { return state_->onUpdate = std::move(action), *this; }
Tween& Tween::OnComplete(std::function<void()> action) { return state_->onComplete = std::move(action), *this; }

bool Tween::IsRunning() const { return state_ && !state_->IsOver(); }
float Tween::Duration() const { return state_ ? state_->Total() : 0; }
void Tween::Pause() { if (state_) state_->paused = true; }
void Tween::Resume() { if (state_) state_->paused = false; }
void Tween::Kill() { if (state_) state_->over = true; }

void Tween::Complete(bool withActions) {
  if (!IsRunning()) return;
  const auto state = state_;  // an action may drop this handle
  if (state->loops < 0) state->loops = 1;
  state->MoveTo(state->Total(), withActions);
}

void Tweens::Step(float seconds, float unscaledSeconds) {
  for (std::size_t i = 0, count = running_.size(); i < count && i < running_.size(); ++i) {
    const auto tween = running_[i];
    if (tween->paused || tween->IsOver()) continue;
    bool moved = false;
    Safely("a tween", [&] {
      tween->MoveTo(tween->time + (tween->unscaled ? unscaledSeconds : seconds), true);
      moved = true;
    });
    if (!moved) tween->over = true;
  }
}

void Tweens::Complete(std::string_view id, bool withActions) {
  for (const auto& tween : std::vector(running_))
    if (tween->id == id) Tween(tween).Complete(withActions);
}

void Tweens::Kill(std::string_view id) {
  for (const auto& tween : running_)
    if (tween->id == id) tween->over = true;
}

void Tweens::Forget() {
  std::erase_if(running_, [](const auto& tween) { return tween->IsOver(); });
}
