#pragma once
#include <atomic>
#include <exception>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

// Calls work(0) to work(count - 1) on all cores, in any order. The first error is thrown once all threads have ended.
void InParallel(int count, const auto& work) {
  std::atomic<int> next = 0;
  std::exception_ptr error;
  std::mutex mutex;
  const auto run = [&] {
    try {
      for (int i = next++; i < count; i = next++) work(i);
    } catch (...) {
      next = count;
      const std::lock_guard lock(mutex);
      if (!error) error = std::current_exception();
    }
  };
  {
    std::vector<std::jthread> threads;
    for (unsigned i = 1; i < std::thread::hardware_concurrency() && int(i) < count; ++i) threads.emplace_back(run);
    run();
  }
  if (error) std::rethrow_exception(error);
}

// What the first who asks for it makes, while all others wait.
template <class T>
class Once {
 public:
  const T& Of(const auto& make) const {
    std::call_once(flag_, [&] { value_.emplace(make()); });
    return *value_;
  }

 private:
  mutable std::once_flag flag_;
  mutable std::optional<T> value_;
};
