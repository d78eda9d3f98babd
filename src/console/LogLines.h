#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "base/Log.h"
#include "base/StackTrace.h"

// What all threads log, in order, until somebody takes it.
class LogLines {
 public:
  struct Line {
    LogType Type;
    std::string Text;
    StackTrace Stack;
  };

  LogLines();
  std::vector<Line> Take(std::size_t most);
  void Show(const std::function<void()>& show);  // what that itself logs doesn't count, or it would never end

 private:
  struct Waiting {
    std::mutex mutex;
    std::vector<Line> lines;
    std::atomic<std::thread::id> isShownBy;
  };
  const std::shared_ptr<Waiting> waiting_ = std::make_shared<Waiting>();  // a thread may still be logging when this ends
  LogHook hook_;
};
