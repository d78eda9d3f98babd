#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/Notifications.h"

// Keeps notifications until their time has come. That works while the game runs, in the background too.
class TimedNotifications : public Notifications {
 public:
  struct Notice {
    std::string title, body;
    DateTime when;
  };
  using Dismiss = std::function<void()>;
  using Show = std::function<Dismiss(const Notice& notice)>;  // on a thread of its own

  explicit TimedNotifications(Show show) : show_(std::move(show)), thread_([this] { Run(); }) {}
  ~TimedNotifications() override;

  void Schedule(std::string title, std::string body, DateTime when) override;
  void CancelPending() override;
  void DismissShown() override;

 private:
  void Run();
  bool WaitForNext(std::unique_lock<std::mutex>& lock);  // false when the game ends

  const Show show_;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::vector<Notice> pending_;
  std::vector<Dismiss> shown_;
  bool isEnding_ = false;
  std::thread thread_;
};
