#pragma once
#include <memory>
#include <mutex>
#include <string>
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

 private:
  struct Waiting {
    std::mutex mutex;
    std::vector<Line> lines;
  };
  const std::shared_ptr<Waiting> waiting_ = std::make_shared<Waiting>();  // a thread may still be logging when this ends
  LogHook hook_;
};
