#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "base/Log.h"

// Actions that several callers hang onto one moment. They run once, in their order, and are forgotten.
template <class... Args>
class Chain {
 public:
  void operator+=(std::function<void(Args...)> action) {
    if (action) actions_.push_back(std::move(action));
  }
  explicit operator bool() const { return !actions_.empty(); }
  void Clear() { actions_.clear(); }
  void Run(Args... args) {
    for (const auto& action : std::exchange(actions_, {})) Safely("an action", [&] { action(args...); });
  }

 private:
  std::vector<std::function<void(Args...)>> actions_;
};
