#include "server/Faults.h"

void Faults::Set(Fault fault, int times, std::string path) {
  {
    std::lock_guard lock(mutex_);
    fault_ = fault;
    left_ = times;
    path_ = std::move(path);
  }
  changed_.notify_all();
}

Fault Faults::Next(const std::string& path) {
  std::lock_guard lock(mutex_);
  if (fault_ == Fault::None || left_ == 0 || path.find(path_) == std::string::npos) return Fault::None;
  if (left_ != Always) --left_;
  return fault_;
}

void Faults::WaitWhileStalled() {
  std::unique_lock lock(mutex_);
  changed_.wait(lock, [this] { return fault_ != Fault::Stall; });
}
