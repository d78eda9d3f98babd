#pragma once
#include "base/Require.h"

// What a pointer leads to, where nothing can go on without it: a screen that was opened and never told what to show.
template <class Pointer>
auto& Needed(const Pointer& pointer, std::source_location at = std::source_location::current()) {
  Require(pointer != nullptr, "something is here to be shown", at);
  return *pointer;
}
