#pragma once
#include <condition_variable>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

// Runs jobs that no frame waits for, such as writing files, on a few threads. Any number of jobs may wait; they start in
// the order in which they came. A job may block on files or on the main thread, but not on another job.
class TaskPool {
 public:
  using ErrorHandler = std::function<void(const std::exception& error)>;

  static TaskPool& Shared();  // the game's own

  explicit TaskPool(int mostThreads = 8) : mostThreads_(std::size_t(mostThreads)) {}
  ~TaskPool();  // runs what still waits: nothing handed over is lost

  void Run(std::function<void()> job);

  // Hears, on the job's thread, what a job let escape. Without a handler it goes to the log.
  void SetErrorHandler(ErrorHandler handler);

  void Drain();  // until nothing waits and nothing runs; jobs that need the main thread must be over when it calls this

 private:
  void Work();
  void RunSafely(const std::function<void()>& job);
  void Report(const std::exception& error);

  std::mutex mutex_;
  std::condition_variable added_, idle_;
  std::deque<std::function<void()>> waiting_;
  std::shared_ptr<const ErrorHandler> errorHandler_;
  std::size_t busy_ = 0;
  bool isEnding_ = false;
  const std::size_t mostThreads_;
  std::vector<std::thread> threads_;  // they come with the work
};
