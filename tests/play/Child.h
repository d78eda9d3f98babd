#pragma once
#include <array>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "base/Log.h"
#include "engine/data/Math.h"
#include "engine/ui/Selectable.h"
#include "player/UserData.h"

// A child who can't read taps whatever she sees. The test fails when nothing reacts any more, when money goes without a price, when a
// callback fails, and when she can't find her way back.
class Child {
 public:
  static constexpr int TapsInAMinute = 60;

  // Before each tap somebody may bring her back to where she is to play, and says so.
  void Play(int taps, const std::function<bool()>& bringBack = {});
  // All that can be tapped on what opens, each thing on a fresh copy of it.
  void TapEach(const std::function<void()>& open);
  // She has had enough: from wherever she is, she taps only what closes, cancels or leads back, and pays for nothing.
  void Leave(const std::function<bool()>& isBack);

  const std::set<std::string, std::less<>>& Seen() const { return seen_; }  // the screens where she has been

 private:
  using Widget = Ref<Selectable>;

  Vec2 Anywhere() { return {float(random_() % 1080), float(random_() % 2340)}; }
  std::vector<Widget> Find();
  Widget AnyOf(const std::vector<Widget>& widgets);  // none of none
  void Tap(const Widget& chosen, std::set<int> prices);
  void Drag();
  void Run(int frames);
  void LookAround();
  void CheckThatItGoesOn();
  void CheckMoney();
  void CheckLog();
  void TellLastTaps() const;

  std::mt19937 random_{7};
  std::deque<std::string> lately_;
  std::set<std::string, std::less<>> seen_;
  std::set<int> prices_;
  std::array<int, 3> money_{};
  std::shared_ptr<UserData> player_;
  std::mutex mutex_;
  std::string error_;  // of a callback that failed
  LogHook log_{[this](LogType type, std::string_view text) {
    const std::scoped_lock lock(mutex_);
    const bool isOfMachine = text.starts_with("keeping a secret");  // it has no keyring
    if (type == LogType::Exception && !isOfMachine && error_.empty()) error_ = text;
  }};
};
