#pragma once
#include <memory>
#include <utility>
#include <vector>

// Keeps what was destroyed until the frame ends: the caller is often a method of the destroyed thing itself.
class Graveyard {
 public:
  template <class Owner>
  static void Take(Owner dead) { dead_.push_back(std::make_shared<Owner>(std::move(dead))); }
  static void FreeAll() {
    while (!dead_.empty()) std::exchange(dead_, {}).clear();  // a destructor may bury more
  }

 private:
  inline static std::vector<std::shared_ptr<void>> dead_;
};
