#include "shell/ServiceManager.h"

#include <mutex>
#include <utility>
#include <vector>

namespace {

std::recursive_mutex mutex;  // services ask for others while they are made
std::atomic<bool> isMade = false;
bool isBegun = false;

// What static objects of other files fill is made at their first call.
std::function<void()>& Create() {
  static std::function<void()> create;
  return create;
}

// Under a lock of its own, which is held for no longer than the list changes.
struct Places {
  std::mutex mutex;
  std::vector<void (*)()> forget;

  static Places& All() {
    static Places& all = *new Places;
    return all;
  }
};

}  // namespace

bool ServiceManager::BeginWith(std::function<void()> create) {
  Create() = std::move(create);
  return true;
}

bool ServiceManager::Remember(void (*forget)()) {
  std::lock_guard lock(Places::All().mutex);
  Places::All().forget.push_back(forget);
  return true;
}

void ServiceManager::MakeFirstServices() {
  if (isMade) return;
  std::lock_guard lock(mutex);
  if (std::exchange(isBegun, true)) return;
  if (Create()) Create()();
  isMade = true;
}

void ServiceManager::Clear() {
  std::lock_guard lock(mutex);
  if (!isBegun) return;
  std::unique_lock places(Places::All().mutex);
  const auto all = Places::All().forget;
  places.unlock();
  for (const auto forget : all) forget();
  isBegun = isMade = false;
}
