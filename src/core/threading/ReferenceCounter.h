#pragma once
#include <string>
#include <utility>

#include "base/Signal.h"

// Counts the users of something shared, and tells when the last one let go.
class ReferenceCounter {
 public:
  explicit ReferenceCounter(std::string identifier) : Identifier(std::move(identifier)) {}

  int Count() const { return count_; }
  void Retain() { ++count_; }
  void Release() {
    if (count_ > 0 && --count_ == 0) OnAllReleased.Emit(*this);
  }
  void ReleaseAll() {
    if (std::exchange(count_, 0) > 0) OnAllReleased.Emit(*this);
  }

  std::string Identifier;
  Signal<ReferenceCounter&> OnAllReleased;

 private:
  int count_ = 0;
};
