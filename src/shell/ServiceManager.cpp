#include "shell/ServiceManager.h"

#include <mutex>

namespace {

std::recursive_mutex mutex;  // services ask for the registry while it is made
std::atomic<ServiceManager*> registry = nullptr;
std::unique_ptr<ServiceManager> owned;

}  // namespace

ServiceManager& ServiceManager::Instance() {
  if (ServiceManager* made = registry.load(std::memory_order_acquire)) return *made;
  std::lock_guard lock(mutex);
  if (!owned) {
    owned.reset(new ServiceManager);
    owned->Create();
    registry.store(owned.get(), std::memory_order_release);
  }
  return *owned;
}

void ServiceManager::Clear() {
  std::lock_guard lock(mutex);
  registry = nullptr;
  owned.reset();
}

// The order matters: some services act on the system as soon as they are made.
void ServiceManager::Create() {}
