#pragma once
#include <functional>

#include "base/Log.h"
#include "engine/loop/Tween.h"

// Does something in a few seconds, unless the owner is gone by then: After(this, 3, [this] { Leave(); });
inline void After(Mortal* owner, float seconds, std::function<void()> action) {
  Tween::Run(owner, seconds, [](float) {}).OnComplete([action = std::move(action)] { Safely("a delayed action", action); });
}
