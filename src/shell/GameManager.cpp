#include "shell/GameManager.h"

#include <algorithm>

#include "base/Format.h"
#include "base/ThreadId.h"
#include "engine/loop/Engine.h"
#include "shell/TimeManager.h"

void GameManager::OnCreated() { BecomeInstance(); }
void GameManager::OnStart() { StartRoutine(CountFrames()); }

// The tick

void GameManager::AddOnGameTick(Mortal* owner, std::function<void()> callBack) {
  callBack();
  if (const auto clock = TimeManager::Instance()) clock->OnGameTimeTick.Connect(owner, std::move(callBack));
}

void GameManager::RemoveOnGameTick(const Mortal* owner) {
  if (const auto clock = TimeManager::Instance()) clock->OnGameTimeTick.Disconnect(owner);
}

void GameManager::AddGameManagerTimeTick() {
  AddOnGameTick(this, [this] { OnGameUpdate(); });
}

void GameManager::OnGameUpdate() {}

// Delays

Routine GameManager::CountFrames() {
  while (true) {
    PassFrameDelays();
    co_await NextFrame();
  }
}

void GameManager::PassFrameDelays() {
  for (const auto& delay : std::vector(skipFrameAction_)) {  // those added meanwhile wait for the next pass
    if (delay->frame-- > 1) continue;
    Safely("a delayed action", delay->callBack);
    std::erase(skipFrameAction_, delay);
  }
}

void GameManager::DelayFrame(int frame, std::function<void()> callBack) {
  skipFrameAction_.push_back(std::make_shared<SkipFrameValues>(frame, std::move(callBack)));
}

void GameManager::Delay(float seconds, std::function<void()> callBack) {
  if (seconds == 0) return callBack();
  Tween::Run(this, seconds, [](float) {}).OnComplete([callBack] { Safely("a delayed action", callBack); });
}

// Pause and return

void GameManager::AddOnAppcationPauseAction(const std::string& id, std::function<void()> action) {
  if (pauseActions_.Contains(id)) ::LogWarning(Format("AddOnAppcationPauseAction replaced {0}", id));
  pauseActions_.Set(id, std::move(action));
}

void GameManager::AddOnAppcationReturnAction(const std::string& id, std::function<void()> action) {
  if (returnActions_.Contains(id)) ::LogWarning(Format("AddOnAppcationReturnAction replaced {0}", id));
  returnActions_.Set(id, std::move(action));
}

// Here an error ends the pass.
void GameManager::Run(const OrderedMap<std::string, std::function<void()>>& actions) {
  for (const auto& [id, action] : OrderedMap(actions)) action();
}

void GameManager::OnPaused(bool paused) {
  Log(Format("OnApplicationPause: {0}", paused));
  Run(paused ? pauseActions_ : returnActions_);
}

// Logs

void GameManager::Log(std::string_view text) {
  if (DebugMode) LogInfo(Format("<color=yellow>{0}</color>:<color=cyan>{1}</color>", ThreadId(), text));
}
void GameManager::LogWarning(std::string_view text) {
  if (DebugMode) ::LogWarning(text);
}
void GameManager::LogError(std::string_view text) {
  if (DebugMode) ::LogError(text);
}
