#pragma once
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// Brings work from any thread to the frame. What is posted runs in the next frame, in order, however long it takes.
class MainThread {
 public:
  static bool IsHere() { return std::this_thread::get_id() == id_; }
  static void Post(std::function<void()> work);

 private:
  friend class Engine;
  static void Claim() { id_ = std::this_thread::get_id(); }
  static void RunPosted();
  static void DropPosted();

  inline static std::thread::id id_ = std::this_thread::get_id();
  inline static std::mutex mutex_;
  inline static std::vector<std::function<void()>> posted_;
};
