#pragma once
#include <chrono>
#include <map>
#include <mutex>

// The connections that are open. Before the last place is taken, the one that nobody has used for longest ends. Who sends half a call
// or doesn't take his answer is no exception.
class Places {
 public:
  static constexpr std::size_t All = 256;

  void Take(const void* connection, int socket);
  void Leave(const void* connection);
  void SetBusy(const void* connection, bool isBusy);  // while the server works on a call

 private:
  using Clock = std::chrono::steady_clock;
  struct Place {
    int socket = -1;
    bool isBusy = false, isOver = false;
    Clock::time_point since = Clock::now();
  };
  void EndOne();

  std::mutex mutex_;
  std::map<const void*, Place> taken_;
};
