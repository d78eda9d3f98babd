#pragma once
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <source_location>
#include <thread>
#include <vector>

// Brings work from any thread to the frame. What is posted runs in order, from the next frame on.
class MainThread {
 public:
  using Work = std::function<void()>;

  static bool IsHere() { return std::this_thread::get_id() == id_.load(std::memory_order_relaxed); }
  static void Post(Work work, std::source_location at = std::source_location::current());
  // Until then, or until another thread has posted something since the last question. True when it has.
  static bool WaitForWork(std::chrono::steady_clock::time_point until);

  // From now on another queue takes what is posted, so that there is one order. When it ends it gives back what hasn't run.
  using Queue = std::function<void(Work work, std::source_location at)>;
  static void PostThrough(Queue queue);
  static void TakeBack(const std::function<std::vector<Work>()>& closeQueue);

 private:
  friend class Engine;
  static void Claim() { id_ = std::this_thread::get_id(); }
  static void RunPosted();
  static void DropPosted();

  inline static std::atomic<std::thread::id> id_ = std::this_thread::get_id();
  // Never freed: a server may answer while the program ends.
  inline static std::mutex& mutex_ = *new std::mutex;
  inline static std::condition_variable& arrived_ = *new std::condition_variable;
  inline static std::vector<Work>& posted_ = *new std::vector<Work>;
  inline static Queue& queue_ = *new Queue;
  inline static bool hasArrived_ = false;  // from another thread
};
