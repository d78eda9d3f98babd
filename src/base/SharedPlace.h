#pragma once
#include <atomic>
#include <memory>

#include "base/Require.h"

// The place of something that the main thread may exchange while workers go on using what was there before.
template <class T>
class SharedPlace {
 public:
  std::shared_ptr<T> Get() const { return value_.load(); }
  std::shared_ptr<T> operator->() const {
    auto value = Get();
    Require(value != nullptr, "there is something in its place");
    return value;
  }
  explicit operator bool() const { return Get() != nullptr; }
  void operator=(std::shared_ptr<T> value) { value_.store(std::move(value)); }

 private:
  std::atomic<std::shared_ptr<T>> value_;
};
