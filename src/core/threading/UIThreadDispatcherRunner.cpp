#include "core/threading/UIThreadDispatcherRunner.h"

#include "base/Format.h"
#include "core/diagnostics/DebugLog.h"
#include "core/threading/UIThreadDispatcher.h"
#include "engine/loop/Engine.h"

void UIThreadDispatcherRunner::OnCreated() {
  if (!UIThreadDispatcher::Instantiated()) UIThreadDispatcher::Instantiate();
}

void UIThreadDispatcherRunner::OnDestroyed() { UIThreadDispatcher::Reset(); }

void UIThreadDispatcherRunner::OnFrame() {
  if (SkipsFrame()) return;
  auto& dispatcher = UIThreadDispatcher::Instance();
  dispatcher.UseDispatchThreshold = UseDispatchThreshold;
  dispatcher.DispatchThreshold = DispatchThreshold;
  dispatcher.YieldSliceCount = YieldSliceCount;
  dispatcher.CurrentFrame = Engine::Instance().Time.frame;
  dispatcher.ElapsedSecondsSinceLastFrame = Engine::Instance().Time.delta;
  dispatcher.Run();
}

// Frames may go on after a pause. Three of them pass at most, in case nobody tells of the end.
bool UIThreadDispatcherRunner::SkipsFrame() {
  if (!pauseUpdate_) return false;
  if (skipped_ < 2) {
    ++skipped_;
  } else {
    pauseUpdate_ = false;
    skipped_ = 0;
  }
  return true;
}

void UIThreadDispatcherRunner::OnPaused(bool paused) {
  DebugLog::Log("UIThreadDispatcher On Pause:" + ToText(paused));
  pauseUpdate_ = paused;
}
