#include "platform/Secrets.h"

#include "base/Log.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"

std::optional<std::string> Secrets::State::Latest() {
  const std::lock_guard lock(mutex);
  return secret;
}

void Secrets::Set(std::optional<std::string> secret) {
  {
    const std::lock_guard lock(state_->mutex);
    state_->secret = std::move(secret), state_->isKnown = true;
  }
  if (!place_) return;
  TaskPool::Shared().Run([place = place_, state = state_] {
    const std::lock_guard lock(state->busy);
    Safely("keeping a secret", [&] { place->write(state->Latest()); });
  });
}

void Secrets::Get(std::function<void(const std::optional<std::string>&)> onRead) {
  TaskPool::Shared().Run([place = place_, state = state_, onRead = std::move(onRead)] {
    const std::lock_guard lock(state->busy);
    std::optional<std::string> kept;
    if (place) Safely("reading a secret", [&] { kept = place->read(); });
    MainThread::Post([state, onRead, kept] { onRead(state->isKnown ? state->Latest() : kept); });
  });
}
