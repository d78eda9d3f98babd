#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "base/Ref.h"

// Keeps what was destroyed until the frame ends: the caller is often a method of the destroyed thing itself.
class Graveyard {
 public:
  static void Take(std::unique_ptr<Mortal> dead) { dead_.push_back(std::move(dead)); }
  static void FreeAll() {
    while (!dead_.empty()) std::exchange(dead_, {}).clear();  // a destructor may bury more
  }

 private:
  inline static std::vector<std::unique_ptr<Mortal>> dead_;
};
