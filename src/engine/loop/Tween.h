#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "engine/data/Math.h"
#include "engine/loop/Ease.h"

// A value on its way to a target. This is a handle: it may be copied, kept or dropped while the movement goes on.
//   Tween::To(this, [this] { return alpha; }, [this](float a) { alpha = a; }, 1.f, 0.3f).OnComplete([this] { Show(); });
// It ends silently when its owner is gone.
class Tween {
 public:
  Tween() = default;

  // The start value is read now; inside a sequence it is read when its turn comes.
  template <class T, class Read, class Write>
  static Tween To(Mortal* owner, Read read, Write write, T target, float seconds) {
    auto from = std::make_shared<T>(read());
    return Start(owner, seconds, [from, read] { *from = read(); }, [from, write, target](float t) { write(Between(*from, target, t)); });
  }
  // show(0) to show(1)
  static Tween Run(Mortal* owner, float seconds, std::function<void(float)> show) {
    return Start(owner, seconds, nullptr, std::move(show));
  }
  static Tween Sequence(Mortal* owner);

  // Sequences only. Inserted movements run by the sequence's clock.
  Tween& Insert(float at, Tween inner);
  Tween& Append(Tween inner);
  Tween& Insert(float at, std::function<void()> action);
  Tween& Append(std::function<void()> action);

  Tween& SetEase(Ease ease) { return SetEase([ease](float t) { return Eased(ease, t); }); }
  Tween& SetEase(std::function<float(float)> curve);
  Tween& SetDelay(float seconds);
  Tween& SetLoops(int count, bool backAndForth = false);  // -1: endless
  Tween& SetUnscaled();                                   // goes on while game time stands still
  Tween& SetId(std::string id);                           // for Tweens::Complete and Tweens::Kill
  Tween& OnStart(std::function<void()> action);           // the delay is over and the movement begins
  Tween& OnUpdate(std::function<void()> action);
  Tween& OnComplete(std::function<void()> action);

  bool IsRunning() const;
  float Duration() const;  // with delay and loops; endless ones: infinity
  void Pause();
  void Resume();
  void Kill();                            // stays where it is, tells nobody
  void Complete(bool withActions = true); // jumps to the end

 private:
  friend class Tweens;
  struct State;
  explicit Tween(std::shared_ptr<State> state) : state_(std::move(state)) {}
  static Tween Start(Mortal* owner, float seconds, std::function<void()> begin, std::function<void(float)> show);

  static float Between(float a, float b, float t) { return Lerp(a, b, t); }
  static int Between(int a, int b, float t) { return int(std::lround(Lerp(double(a), double(b), double(t)))); }
  static double Lerp(double a, double b, double t) { return a + (b - a) * t; }
  template <class T> static T Between(const T& a, const T& b, float t) { return ::Lerp(a, b, t); }

  std::shared_ptr<State> state_;
};

// All movements of the running engine.
class Tweens {
 public:
  void Complete(std::string_view id, bool withActions = true);
  void Kill(std::string_view id);
  void Clear() { running_.clear(); }
  std::size_t Count() const { return running_.size(); }

 private:
  friend class Engine;
  friend class Tween;
  void Step(float seconds, float unscaledSeconds);
  void Forget();

  std::vector<std::shared_ptr<Tween::State>> running_;
};
