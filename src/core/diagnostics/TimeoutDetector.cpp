/*
 * Waits on a thread of its own and, when the time runs out first, prints the name and the context
 * and calls the handler.
 */
#include "core/diagnostics/TimeoutDetector.h"

#include <condition_variable>
#include <cstdio>

#include "base/Format.h"

TimeoutDetector::TimeoutDetector(const char* eventname, Text context, int timeoutms, bool repeat, std::function<void()> handler,
                                 bool forceEnable)
    : eventname_(eventname), context_(std::move(context)), timeoutms_(timeoutms), repeat_(repeat), forceEnable_(forceEnable),
      handler_(std::move(handler)) {
  if (forceEnable_) Reset();
}

void TimeoutDetector::Reset() {
  // Assigning an empty jthread asks the old one to stop and joins it, so two watches never
  // overlap.
  Stop();
  if (forceEnable_) timer_ = std::jthread([this](std::stop_token stop) { Watch(stop); });
}

void TimeoutDetector::Watch(std::stop_token stop) const {
  std::mutex mutex;
  std::condition_variable_any never;
  std::unique_lock lock(mutex);
  // The wait gives false on a timeout, which runs the body, and true once a stop is requested,
  // which ends the loop.
  for (int counter = 1; !never.wait_for(lock, stop, std::chrono::milliseconds(timeoutms_), [&] { return stop.stop_requested(); });
       ++counter) {
    const std::string name = Format("{0}[{1}]:", eventname_, counter);
    std::puts((name + "The Elapsed event was raised at " + DateTime::Now().ToString("HH:mm:ss.fff")).c_str());
    std::puts((name + "Context:" + context_()).c_str());
    if (handler_) handler_();
    if (!repeat_) return;
  }
}
