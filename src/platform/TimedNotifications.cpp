#include "platform/TimedNotifications.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/loop/TaskPool.h"

TimedNotifications::~TimedNotifications() {
  {
    std::lock_guard lock(mutex_);
    isEnding_ = true;
  }
  changed_.notify_all();
  thread_.join();
}

void TimedNotifications::Schedule(std::string title, std::string body, DateTime when) {
  {
    std::lock_guard lock(mutex_);
    const auto isLater = [](const Notice& a, const Notice& b) { return a.when < b.when; };
    Notice notice{std::move(title), std::move(body), when};
    pending_.insert(std::upper_bound(pending_.begin(), pending_.end(), notice, isLater), std::move(notice));
  }
  changed_.notify_all();
}

void TimedNotifications::CancelPending() {
  std::lock_guard lock(mutex_);
  pending_.clear();
}

// Not here: the desktop may take its time, and the game is about to go to the background.
void TimedNotifications::DismissShown() {
  std::lock_guard lock(mutex_);
  for (Dismiss& dismiss : std::exchange(shown_, {}))
    if (dismiss) TaskPool::Shared().Run(std::move(dismiss));
}

// The machine's clock may be set meanwhile, so it is looked at every minute.
bool TimedNotifications::WaitForNext(std::unique_lock<std::mutex>& lock) {
  while (!isEnding_) {
    const double left = pending_.empty() ? 60 : (pending_.front().when - DateTime::Now()).TotalSeconds();
    if (left <= 0) return true;
    changed_.wait_for(lock, std::chrono::duration<double>(std::min(left, 60.0)));
  }
  return false;
}

void TimedNotifications::Run() {
  std::unique_lock lock(mutex_);
  while (WaitForNext(lock)) {
    const Notice due = std::move(pending_.front());
    pending_.erase(pending_.begin());
    lock.unlock();
    Dismiss dismiss;
    Safely("a notification", [&] { dismiss = show_(due); });
    lock.lock();
    shown_.push_back(std::move(dismiss));
  }
}
