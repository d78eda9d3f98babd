#pragma once
#include <atomic>

// A small number for log lines: the first thread that asks is 1, the next one 2.
inline int ThreadId() {
  static std::atomic<int> last = 0;
  thread_local const int id = ++last;
  return id;
}
