#pragma once
#include <functional>
#include <mutex>
#include <stdexcept>
#include <string>
#include <thread>

// Stands beside a step and reports it while it takes too long. Only on when told so with ForceEnable; the game doesn't.
class TimeoutDetector {
 public:
  using Text = std::function<std::string()>;  // made when there is something to report

  static TimeoutDetector Start(const char* eventname, Text context, int timeoutms, bool repeat = false,
                               std::function<void()> handler = {}, bool forceEnable = false) {
    return TimeoutDetector(eventname, std::move(context), timeoutms, repeat, std::move(handler), forceEnable);
  }
  void Reset();
  void Stop() { timer_ = {}; }

 private:
  TimeoutDetector(const char* eventname, Text context, int timeoutms, bool repeat, std::function<void()> handler, bool forceEnable);
  void Watch(std::stop_token stop) const;

  const char* eventname_;
  Text context_;
  int timeoutms_;
  bool repeat_, forceEnable_;
  std::function<void()> handler_;
  std::jthread timer_;  // last: it reads all the others
};

struct LockTimeoutException : std::runtime_error {
  explicit LockTimeoutException(const std::string& message = "Timeout waiting for lock") : std::runtime_error(message) {}
};

// A lock that gives up instead of hanging.
class TimedLock {
 public:
  explicit TimedLock(std::timed_mutex& mutex, std::chrono::milliseconds patience = std::chrono::seconds(10)) : lock_(mutex, patience) {
    if (!lock_) throw LockTimeoutException();
  }

 private:
  std::unique_lock<std::timed_mutex> lock_;
};
