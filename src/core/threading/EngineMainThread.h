#pragma once
#include "engine/loop/MainThread.h"

// The engine remembers the thread that made it, before the first scene; that is the main one.
class EngineMainThread {
 public:
  static bool IsMainThread() { return MainThread::IsHere(); }
};
