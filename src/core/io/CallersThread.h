#pragma once
#include <functional>
#include <string_view>

#include "base/Log.h"
#include "engine/loop/MainThread.h"

// Where a background job calls back: on the main thread when it was started there, else on the job's own thread.
class CallersThread {
 public:
  void Run(std::function<void()> callback) const {
    if (isMain_) MainThread::Post(std::move(callback));
    else Safely("a background job's callback", callback);
  }

 private:
  bool isMain_ = MainThread::IsHere();
};
